#include "game/village/fair/ZDCVillageCannon.h"
#include <algorithm>
#include <utility>
#include "engine/animation/Animator.h"
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Body.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/world/RoomInformations.h"
#include "game/kit/Sounds.h"
#include "game/village/fair/ZDCVillageBarrelBall.h"

static constexpr float CannonRestAim = 50;

void ZDCVillageCannon::Start() {
    rigidbody = ball->Owner().Get<Body>();
    cameraTransform = &ZDCameraManager::Instance()->CameraTransform();
    dragPoint->OnPointerHold.Add(this, &ZDCVillageCannon::HandleDragPointerHold);
    dragPoint->OnPointerUp.Add(this, &ZDCVillageCannon::HandleDragPointerUp);
    clickPoint->OnPointerUp.Add(this, &ZDCVillageCannon::HandleClickPointerUp);
}

void ZDCVillageCannon::HandleDragPointerHold(Object*, Vec2 position) {
    float way = Fingers::AxisX(ZDCameraManager::Instance()->FingerOn(dragPoint));
    deltaX = std::max(std::min(deltaX + way * 5, maxX), minX);
    if (way != 0) cannonBody->SetAngles({0, 0, -deltaX});

    Vec2 moved = position - std::exchange(prevPos, position);
    if (Dot(moved, moved) < 1e-10f) aud.Stop();
    else aud.Loop(*this, moveSound);
}

void ZDCVillageCannon::HandleDragPointerUp(Object*, Vec2) {
    aud.Stop();
    TellHint();
}

// A hint on the handle shows the way that is left.
void ZDCVillageCannon::TellHint() {
    if (Ref<Animator> moves = Owner().Get<Animator>()) moves->SetBool("IsLowered", deltaX < CannonRestAim / 2);
}

void ZDCVillageCannon::HandleClickPointerUp(Object*, Vec2) {
    if (clickLock) return;  // a second finger was on the cannon already
    StopRoutines();         // the last shot's time limit is not this one's
    Kit::PlaySoundAt(*this, fireSound);

    ball->Owner().Get<ZDCVillageBarrelBall>()->ballPlace = ballPlace;
    ball->SetParent(nullptr);
    rigidbody->SetSimulated(true);
    rigidbody->SetBodyType(BodyType::Dynamic);
    rigidbody->AddForce(ball->WorldRotation() * Vec3{-15, 10, 0}, ForceMode::Impulse);

    clickLock = Kit::TapLock(clickPoint->Owner());
    StartRoutine(ResetBall());
    dragLock = Kit::TapLock(dragPoint->Owner());
    StartRoutine(MoveCamerToPos());
    Tweens::Start(&cannonBody->Owner(), {.kind = TweenKind::RotateTo,
                                         .to = OnlyZ(-CannonRestAim),
                                         .speed = 50,
                                         .ease = Ease::OutElastic,
                                         .local = true,
                                         .then = {this, &ZDCVillageCannon::EnableDragPoint}});
}

void ZDCVillageCannon::EnableDragPoint() {
    deltaX = CannonRestAim;
    TellHint();
    dragLock = {};
}

void ZDCVillageCannon::EnableClickPoint() { clickLock = {}; }

// Fetches a ball that has hit nothing. The ball frees the cannon once it is back.
Routine ZDCVillageCannon::ResetBall() {
    co_await Seconds(1.6f);
    if (ball->Parent() != ballPlace.Get()) ball->Owner().Get<ZDCVillageBarrelBall>()->DestroyBall();
}

Routine ZDCVillageCannon::MoveCamerToPos() {
    Ref<ZDCameraManager> camera = ZDCameraManager::Instance();
    const RoomInformations* room = camera->CurrentRoom();
    float halfWidth = ZDCameraBounds::Instance()->Rect().width / 2;
    while (room && camera->CurrentRoom() == room) {
        Vec3 at = cameraTransform->WorldPosition();
        float step = std::clamp(at.x - halfWidth - room->leftLimit, 0.f, 30 * Clock::FrameTime);
        at.x -= step;
        cameraTransform->SetWorldPosition(at);
        camera->SetCameraXPosition(at.x);
        if (step <= 0.01f) break;
        co_await NextFrame();
    }
}

void ZDCVillageCannon::Describe(TypeBuilder<ZDCVillageCannon>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageCannon");
    type.Base<ZDBehaviour>();
    type.Field("dragPoint", &ZDCVillageCannon::dragPoint);
    type.Field("clickPoint", &ZDCVillageCannon::clickPoint);
    type.Field("ballPlace", &ZDCVillageCannon::ballPlace);
    type.Field("ball", &ZDCVillageCannon::ball);
    type.Field("cannonBody", &ZDCVillageCannon::cannonBody);
    type.Field("maxX", &ZDCVillageCannon::maxX);
    type.Field("minX", &ZDCVillageCannon::minX);
    type.Field("moveSound", &ZDCVillageCannon::moveSound);
    type.Field("fireSound", &ZDCVillageCannon::fireSound);
    type.Field("deltaX", &ZDCVillageCannon::deltaX);
    type.Method("EnableDragPoint", &ZDCVillageCannon::EnableDragPoint);
    type.Method("EnableClickPoint", &ZDCVillageCannon::EnableClickPoint);
}
template struct Registered<ZDCVillageCannon>;
