#include "game/household/feeding/ZDEPetFood.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/feeding/ZDEPetFoodBowl.h"
#include "game/household/food/Eating.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static constexpr float PouringAngle = 85;

void ZDEPetFood::Start() {
    if (!Fill(_draggable)) return Log::Error("[PetFood]Required draggable missing!", this);
    _draggable->OnDestroyEvent.Add(this, &ZDEPetFood::HandleDestroy);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEPetFood::ComeBackBeforeSave);
    SetUpParticles();
    for (int i = 0; i < Kit::Count(states); ++i)
        if (Kit::At(states, i)->Owner().IsActive()) _currentState = i;
}

void ZDEPetFood::SetUpParticles() {
    _pourPS = psInstance ? psInstance->ParticleSystem() : nullptr;
    if (!_pourPS) return;
    if (psPourTexture) {
        _pourPS->sprite = psPourTexture;
        _pourPS->Place().SetAngles({0, 235, 270});
    }
    _pourPS->duration = stateChangeInterval;
    _pourPS->loop = false;
}

bool ZDEPetFood::IsUsedUp() const { return _currentState >= Kit::Count(states); }

void ZDEPetFood::ShowState() {
    for (int i = 0; i < Kit::Count(states); ++i) Kit::At(states, i)->Owner().SetActive(i == _currentState);
}

// ---- pouring

// A nose over the bowl does not keep the food out of it.
ZDHovering* ZDEPetFood::BowlAt(ZDHovering* mouth) const {
    for (const Ref<ISensitive>& region :
         _draggable->Physics()->GetSensitivesUnderMe(_draggable->WorldPosition(), false, 0))
        if (auto* other = dynamic_cast<ZDHovering*>(region.Get()); other && other->hoverTag == container.hoverTag)
            return other;
    return mouth;
}

void ZDEPetFood::OnOverHoverHold(Object*, ZDHovering* hover) {
    if (!_draggable) return;
    if (Eating::IsMouth(hover)) hover = BowlAt(hover);
    const bool isMouth = Eating::IsMouth(hover);
    if (!isMouth && hover->hoverTag != container.hoverTag) return;
    if (_hover) snapToBowl();
    if (!_bowl) _bowl = hover->Owner().Above<ZDEPetFoodBowl>();
    if (_tweening) return _draggable->NoteWork();
    if (IsUsedUp() || (_bowl ? _bowl->isFull() : !isMouth)) return;
    _draggable->NoteWork();
    _hover = hover;
    _tweening = true;
    Tweens::Start(&_draggable->Sprites()->Owner(), {.kind = TweenKind::RotateTo,
                                                    .to = Vec3{0, 0, PouringAngle},
                                                    .time = stateChangeInterval,
                                                    .ease = Ease::Linear,
                                                    .then = {this, &ZDEPetFood::TweenComplete}});
}

// Right above it, but beside a mouth: the food falls before the animal, and not on its head. Before a tank, which is
// much wider, it stays in the finger.
void ZDEPetFood::snapToBowl() {
    const float width = _draggable->Physics()->DraggableCollider()->Bounds().Size().x;
    Ref<Collider> opening = _hover->Owner().Get<Collider>();
    if (opening && opening->Bounds().Size().x > 2 * width) return;
    constexpr Vec2 BesideMouth{0.2f, -1};
    const Vec2 spout = Eating::IsMouth(_hover) ? offset + BesideMouth : offset;
    _draggable->Sprites()->SetWorldPosition(_hover->WorldPosition() + spout);
}
void ZDEPetFood::startPS() { Kit::RestartEffect(psInstance); }

void ZDEPetFood::TweenComplete() {
    startPS();
    ++_currentState;
    ShowState();
    if (_bowl) _bowl->addFood(GetFoodSprite());
    else if (Eating::IsMouth(_hover)) Kit::PlaySoundAt(*this, eatSound);
    _tweening = false;
    _draggable->NoteUse();
    if (resetAfterEachState) reset();
    if (IsUsedUp()) CallLater(&ZDEPetFood::StartReset, stateChangeInterval);
}

Ref<Sprite> ZDEPetFood::GetFoodSprite() const {
    Ref<Sprite> own = Kit::At(bowlFoodStateSprites, _currentState);
    return own ? own : Kit::At(bowlFoodStateSprites, 0);
}

void ZDEPetFood::OnPointerUp(Object*, Vec2) { reset(); }

void ZDEPetFood::OnOverHoverExit(Object*, ZDHovering*) {
    _hover = nullptr;
    reset();
}

void ZDEPetFood::reset() {
    if (!_draggable) return;
    Kit::ClearEffect(psInstance);
    ZDSprites& sprites = *_draggable->Sprites();
    Tweens::Stop(&sprites.Owner());
    sprites.SetLocalPosition({});
    sprites.SetLocalRotation(0);
    _bowl = nullptr;
    _tweening = false;
    _draggable->Physics()->UpdateSupportCollider();
    _draggable->Physics()->UpdateDragCollider();
    if (std::exchange(_isEmpty, false)) Vanish();
}

// ---- going and coming back

void ZDEPetFood::StartReset() {
    _isEmpty = true;
    reset();
}

void ZDEPetFood::Vanish() {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->Discard(_draggable);
    SetActive(false);  // this also takes it out of the finger
    if (respawnAfter) CallLater(&ZDEPetFood::respawn, respwanInterval);
    else respawn();
}

void ZDEPetFood::respawn() {
    ResetState();
    if (!_draggable) return;
    SetActive(true);
    reset();
    if (destroyWhenEmpty) _draggable->DestroyMe();
    else _draggable->ResetToInitialPosition(true);
}

void ZDEPetFood::ResetState() {
    CancelCalls();
    _currentState = 0;
    ShowState();
}

void ZDEPetFood::HandleDestroy(Object*) { ResetState(); }

// No save holds the wait: one made meanwhile would keep the food invisible for ever.
void ZDEPetFood::ComeBackBeforeSave() {
    if (states.empty() || !IsUsedUp()) return;
    if (Active()) StartReset();
    if (IsUsedUp()) respawn();
}

void ZDEPetFood::Describe(TypeBuilder<ZDEPetFood>& type) {
    using Self = ZDEPetFood;
    type.Name("Game", "Zandrel.Extensions.ZDEPetFood");
    type.Base<ZDInteractive>();
    type.Field("states", &Self::states);
    type.Field("bowlFoodStateSprites", &Self::bowlFoodStateSprites);
    type.Field("stateChangeInterval", &Self::stateChangeInterval);
    type.Field("respawnAfter", &Self::respawnAfter);
    type.Field("destroyWhenEmpty", &Self::destroyWhenEmpty);
    type.Field("resetAfterEachState", &Self::resetAfterEachState);
    type.Field("respwanInterval", &Self::respwanInterval);
    type.Field("offset", &Self::offset);
    type.Field("psInstance", &Self::psInstance);
    type.Field("psPourTexture", &Self::psPourTexture);
    type.Field("container", &Self::container);
    type.Field("eatSound", &Self::eatSound);
    type.Method("TweenComplete", &Self::TweenComplete);
    type.Method("StartReset", &Self::StartReset);
    type.Method("reset", &Self::reset);
    type.Method("respawn", &Self::respawn);
    type.Method("ResetState", &Self::ResetState);
}
template struct Registered<ZDEPetFood>;
