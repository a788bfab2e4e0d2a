#include "game/household/feeding/ZDEPetFoodBowl.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/feeding/Guests.h"
#include "game/kit/Lists.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEPetFoodBowl::Start() {
    _currentState =
        static_cast<int>(std::ranges::count_if(states, [](auto& each) { return each->Owner().IsActive(); }));
    _hasFood = _currentState > 0;
    if (Ref<ZDDraggableObject> draggable = Owner().Get<ZDDraggableObject>())
        draggable->OnDestroyEvent.Add(this, &ZDEPetFoodBowl::HandleDestroy);
    ServeLater(eatDelay);
}

// Beside a bowl that is just being filled, everybody waits.
void ZDEPetFoodBowl::ServeLater(float seconds) {
    CancelCalls(&ZDEPetFoodBowl::Serve);
    if (Owner().Get<ZDDraggableObject>()) CallLater(&ZDEPetFoodBowl::Serve, seconds);
}

void ZDEPetFoodBowl::Serve() {
    if (_currentState > 0 && Guests::AreAt(*Owner().Get<ZDDraggableObject>())) removeFood();
    ServeLater(eatDelay);
}

Ref<ParticleSystem> ZDEPetFoodBowl::Crumbs() const { return psInst ? psInst->ParticleSystem() : eatEffect; }

bool ZDEPetFoodBowl::isFull() const { return _currentState >= Kit::Count(states); }

void ZDEPetFoodBowl::addFood(Sprite* sprite) {
    if (isFull()) return;
    SpriteRenderer& portion = *Kit::At(states, _currentState++);
    if (sprite) {
        portion.sprite = sprite;
        SetSpritesInChildren(&portion.Owner(), sprite);
    }
    portion.Owner().SetActive(true);
    _hasFood = true;
    PlayPourSound();
    ServeLater(2 * eatDelay);
}

void ZDEPetFoodBowl::SetSpritesInChildren(SceneObject* go, Sprite* sprite) {
    for (Transform* child : go->Place().Children()) {
        child->Owner().SetActive(true);
        if (Ref<SpriteRenderer> renderer = child->Owner().Get<SpriteRenderer>()) renderer->sprite = sprite;
    }
}

void ZDEPetFoodBowl::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (!_hasFood || hover->hoverTag != mouthSocket) return;
    Draggable()->NoteWork(eatDelay + 0.1f);
    if (std::exchange(canEat, false)) CallLater(&ZDEPetFoodBowl::removeFood, eatDelay);
}

void ZDEPetFoodBowl::removeFood() {
    canEat = true;
    _hasFood = _currentState > 0;
    if (!_hasFood) return;
    Kit::At(states, --_currentState)->Owner().SetActive(false);
    PlayEatSound();
    if (Crumbs()) Crumbs()->Play();
}

void ZDEPetFoodBowl::OnOverHoverExit(Object*, ZDHovering*) { StopEating(); }

void ZDEPetFoodBowl::StopEating() {
    CancelCalls(&ZDEPetFoodBowl::removeFood);
    if (Crumbs()) Crumbs()->Stop();
    StopEatSound();
    canEat = true;
}

void ZDEPetFoodBowl::Reset() {
    StopEating();
    _currentState = 0;
    _hasFood = false;
    for (const Ref<SpriteRenderer>& portion : states) portion->Owner().SetActive(false);
}

void ZDEPetFoodBowl::HandleDestroy(Object*) { Reset(); }

void ZDEPetFoodBowl::Describe(TypeBuilder<ZDEPetFoodBowl>& type) {
    using Self = ZDEPetFoodBowl;
    type.Name("Game", "Zandrel.Extensions.ZDEPetFoodBowl");
    type.Base<ZDInteractive>();
    type.Field("states", &Self::states);
    type.Field("eatDelay", &Self::eatDelay);
    type.Field("eatSound", &Self::eatSound);
    type.Field("pourSound", &Self::pourSound);
    type.Field("eatEffect", &Self::eatEffect);
    type.Field("psInst", &Self::psInst);
    type.Field("mouthSocket", &Self::mouthSocket);
    type.Method("isFull", &Self::isFull);
    type.Method("hasFood", &Self::hasFood);
    type.Method("addFood", &Self::addFood);
    type.Method("removeFood", &Self::removeFood);
    type.Method("Reset", &Self::Reset);
    type.Method("PlayEatSound", &Self::PlayEatSound);
    type.Method("StopEatSound", &Self::StopEatSound);
    type.Method("PlayPourSound", &Self::PlayPourSound);
    type.Method("StopPourSound", &Self::StopPourSound);
}
template struct Registered<ZDEPetFoodBowl>;
