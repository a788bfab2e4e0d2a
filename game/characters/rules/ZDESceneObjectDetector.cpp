#include "game/characters/rules/ZDESceneObjectDetector.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Work.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDESceneObjectDetector::Start() {
    Draggable()->OnDestroyEvent.Add(this, &ZDESceneObjectDetector::HandleRecycled);
    FillFromCildren(_mainSpriteRenderer);
    FillFromCildren(_ps);
    state = std::max(state, 0);
    ShowState();
}

void ZDESceneObjectDetector::OnPointerDown(Object*, Vec2) {
    RefreshColliders();
    Kit::PlayEffect(_ps);
}

void ZDESceneObjectDetector::OnPointerHold(Object*, Vec2) {
    auto target = [this](SceneObject& object) { return IsTarget(object) ? Ref<SceneObject>(&object) : nullptr; };
    Ref<SceneObject> hit =
        Kit::FindWork(*Draggable(), WorldPosition() + offset, layerName, target, changeSpritesInterval + 0.1f);
    if (!hit) return Reset();
    SetScale({hit->Place().WorldPosition().x > WorldPositionX() ? -1.f : 1.f, 1});
    if (!std::exchange(_changingSprite, true)) CallLater(&ZDESceneObjectDetector::ChangeSprite, changeSpritesInterval);
}

void ZDESceneObjectDetector::OnPointerUp(Object*, Vec2) {
    SetScale({1, 1});
    RefreshColliders();
    Reset();
}

bool ZDESceneObjectDetector::IsTarget(const SceneObject& object) const {
    if (detectCharacters && object.Above<ZDECharacterController>()) return true;
    if (detectPets && object.Above<ZDEPetController>()) return true;
    return !detectObjectPartialName.empty() && object.name.find(detectObjectPartialName) != std::string::npos;
}

void ZDESceneObjectDetector::ShowState() {
    if (_mainSpriteRenderer && !states.empty())
        _mainSpriteRenderer->sprite = Kit::At(states, Kit::Limited(state, Kit::Count(states)));
}

void ZDESceneObjectDetector::ChangeSprite() {
    _changingSprite = false;
    if (state < INT32_MAX) ++state;
    if (!Kit::Has(states, state)) return;
    ShowState();
    if (!_audio.IsPlaying()) _audio.Play(*this, sound);
}

void ZDESceneObjectDetector::Reset() {
    if (std::exchange(_changingSprite, false)) CancelCalls(&ZDESceneObjectDetector::ChangeSprite);
    _audio.Stop();
}

// The pictures differ in size. The data bag's flag keeps the support where the designer put it.
void ZDESceneObjectDetector::RefreshColliders() {
    Ref<ZDPhysics> physics = Draggable()->Physics();
    if (!ZDEDataHolder::FlagOf(this)) physics->UpdateSupportCollider();
    physics->UpdateDragCollider();
}

void ZDESceneObjectDetector::HandleRecycled(Object*) {
    Reset();
    state = 0;
    ShowState();
}

void ZDESceneObjectDetector::Describe(TypeBuilder<ZDESceneObjectDetector>& type) {
    using Self = ZDESceneObjectDetector;
    type.Name("Game", "Zandrel.Extensions.ZDESceneObjectDetector");
    type.Base<ZDInteractive>();
    type.Field("states", &Self::states);
    type.Field("changeSpritesInterval", &Self::changeSpritesInterval);
    type.Field("detectCharacters", &Self::detectCharacters);
    type.Field("detectPets", &Self::detectPets);
    type.Field("detectObjectPartialName", &Self::detectObjectPartialName);
    type.Field("offset", &Self::offset);
    type.Field("sound", &Self::sound);
    type.Field("layerName", &Self::layerName);
    type.Field("state", &Self::state);
    type.Method("ChangeSprite", &Self::ChangeSprite);
}
template struct Registered<ZDESceneObjectDetector>;
