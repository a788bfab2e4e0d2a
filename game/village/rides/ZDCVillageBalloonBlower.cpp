#include "game/village/rides/ZDCVillageBalloonBlower.h"
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

static void ShowBalloonString(ZDDraggableObject& balloon, bool shown) {
    if (Transform* string = Kit::At(balloon.Sprites()->Place().Children(), 1))
        Kit::Enable(string->Owner().Get<SpriteRenderer>(), shown);
}

static void MakeBalloonLimp(ZDDraggableObject& balloon) {
    balloon.Sprites()->SetLocalRotation(270);
    balloon.Sprites()->SetScale({0.2f, 0.3f});
    ShowBalloonString(balloon, false);
    balloon.Physics()->Rigidbody2D()->SetGravityScale(1);  // until it is full again, it no longer floats
}

void ZDCVillageBalloonBlower::Wake() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCVillageBalloonBlower::AfterLoad);
}

void ZDCVillageBalloonBlower::Start() {
    Kit::OnTap(this, &ZDCVillageBalloonBlower::HandlePointerDown);
    if (auto spawner = Owner().Below<ZDConstantSpawner>())
        spawner->OnDraggableSpawned.Add(this, &ZDCVillageBalloonBlower::HandleDraggableSpawned);
}

Ref<ZDDraggableObject> ZDCVillageBalloonBlower::Balloon() const {
    return target ? target->Owner().Below<ZDDraggableObject>() : nullptr;
}

void ZDCVillageBalloonBlower::HandleDraggableSpawned(Object*, ZDDraggableObject* balloon) {
    StartRoutine(SetSimulate());
    MakeBalloonLimp(*balloon);
}

// A balloon that is out for the first time switches its physics on at the next frame's start: so wait for that.
Routine ZDCVillageBalloonBlower::SetSimulate() {
    co_await EndOfFrame();
    co_await NextFrame();
    if (Ref<ZDDraggableObject> balloon = Balloon()) balloon->Physics()->SetSimulated(false);
}

void ZDCVillageBalloonBlower::HandlePointerDown(Object*, Vec2) {
    Ref<ZDDraggableObject> balloon = Balloon();
    if (!balloon) return;
    animationStarted = true;
    Kit::PlaySoundAt(*this, sound);
    lock = Kit::TapLock(Owner());
    balloon->Physics()->SetSimulated(false);
    SceneObject* sprites = &balloon->Sprites()->Owner();
    Tweens::Start(sprites, {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .time = 4, .ease = Ease::OutElastic});
    Tweens::Start(sprites, {.kind = TweenKind::RotateTo,
                            .to = Vec3{0, 0, 0},
                            .time = 4,
                            .ease = Ease::OutElastic,
                            .then = {this, &ZDCVillageBalloonBlower::SetFreeBalloon}});
}

void ZDCVillageBalloonBlower::SetFreeBalloon() {
    Kit::PlaySoundAt(*this, setBalloonFree);
    Release();
}

void ZDCVillageBalloonBlower::Release() {
    animationStarted = false;
    lock = {};
    Ref<ZDDraggableObject> balloon = Balloon();
    if (!balloon) return;
    Tweens::Stop(&balloon->Sprites()->Owner());
    balloon->Sprites()->SetScale({1, 1});
    balloon->Sprites()->SetLocalRotation(0);
    ShowBalloonString(*balloon, true);
    balloon->Physics()->SetSimulated(true);
    balloon->Physics()->SetKinematic(false);
    balloon->Physics()->ResetDefaultValues();  // the bounces of an earlier life have left it with more drag
    balloon->Physics()->Rigidbody2D()->SetGravityScale(-0.1f);
    balloon->Physics()->SupportCollider()->SetEnabled(false);  // no shelf stops it from below
    balloon->Place().SetParent(Place().Parent());
}

void ZDCVillageBalloonBlower::AfterLoad() {
    if (lock) return;  // after a pause it goes on growing
    StartRoutine(SetSimulate());
    if (animationStarted) Release();
    else if (Ref<ZDDraggableObject> balloon = Balloon())
        MakeBalloonLimp(*balloon);  // a save fills one that is just appearing
}

void ZDCVillageBalloonBlower::Describe(TypeBuilder<ZDCVillageBalloonBlower>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageBalloonBlower");
    type.Base<ZDBehaviour>();
    type.Field("target", &ZDCVillageBalloonBlower::target);
    type.Field("sound", &ZDCVillageBalloonBlower::sound);
    type.Field("setBalloonFree", &ZDCVillageBalloonBlower::setBalloonFree);
    type.Field("animationStarted", &ZDCVillageBalloonBlower::animationStarted);
    type.Method("SetFreeBalloon", &ZDCVillageBalloonBlower::SetFreeBalloon);
}
template struct Registered<ZDCVillageBalloonBlower>;
