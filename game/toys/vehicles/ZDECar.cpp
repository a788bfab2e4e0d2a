#include "game/toys/vehicles/ZDECar.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/frames/ZDESpriteAnimation.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Maths.h"
#include "game/kit/Rest.h"

void ZDECar::Start() {
    Fill(boxCollider);
    if (Ref<ZDSprites> sprites = Owner().Below<ZDSprites>(); sprites && sprites->MainSprite()) {
        Box bounds = sprites->MainSprite()->WorldBounds();
        extents = bounds.extents;
        bottom = bounds.Min().y - WorldPositionY();
    }
    animationn = Owner().Below<ZDESpriteAnimation>(Inactive::Include);
    Kit::RestNowAndBeforeSaves(this, &ZDECar::Stop);
}

float ZDECar::GetCameraLeft() const { return ZDGameManager::Instance()->gameCamera->ViewportToWorld({0, 0}).x; }
float ZDECar::GetCameraRight() const { return ZDGameManager::Instance()->gameCamera->ViewportToWorld({1, 0}).x; }

void ZDECar::Tap() { OnTapped(this, {}); }

void ZDECar::OnTapped(Object*, Vec2) {
    Stop();
    PlayAnimation();  // first, for the drive may end at once
    if (Ref<Collider> surface = Place().Parent() ? Place().Parent()->Owner().Get<Collider>() : nullptr)
        StartRoutine(YDrive(surface));
}

void ZDECar::Stop() {
    isMoving = false;
    StopSound();
    StopAnimation();
    StopRoutines();
}

Routine ZDECar::YDrive(Ref<Collider> surface) {
    float velocity = speed * Scale().x;
    if (randomDirection) {
        velocity = Chance().Below(0, 2) == 0 ? -speed : speed;
        SetScale({velocity < 0 ? -1.f : 1.f, 1});
    }
    OnStarted.Raise(this);
    PlaySound();
    auto isStopped = [&] { return velocity == 0 || Draggable()->IsUnderFinger(); };
    while (!isStopped() && surface && IsOnSurface(*surface, velocity > 0) && IsInView(velocity > 0)) {
        SetWorldPositionX(WorldPositionX() + velocity * Clock::FrameTime);
        TurnWheels();
        velocity = Kit::MoveTowards(velocity, 0, damp * Clock::FrameTime);
        co_await NextFrame();
    }
    StopSound();
    StopAnimation();
    Draggable()->ComeToRest();
    if (!isStopped()) OnStopped.Raise(this);
}

bool ZDECar::IsOnSurface(const Collider& surface, bool rightwards) const {
    float x = WorldPositionX(), side = rightwards ? 1 : -1;
    float front = x + side * (boxCollider ? boxCollider->Bounds().extents.x : extents.x);
    if (const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom())
        if (rightwards ? front >= room->rightLimit : front <= room->leftLimit) return false;

    if (surface.Kind() == ColliderKind::Polygon)
        return surface.Contains({x + side * extents.x, WorldPositionY() + bottom});
    const Box line = surface.Bounds();
    return surface.Kind() == ColliderKind::Edge && side * (x - line.center.x) + stoppingOffset < line.extents.x;
}

// From the other edge it drives back.
bool ZDECar::IsInView(bool rightwards) const {
    return rightwards ? GetCameraRight() > WorldPositionX() + extents.x
                      : GetCameraLeft() < WorldPositionX() - extents.x;
}

// Small wheels turn faster.
void ZDECar::TurnWheels() {
    for (const Ref<SpriteRenderer>& wheel : wheels)
        if (wheel) wheel->Place().SetAngles(wheel->Place().Angles() + Vec3{0, 0, -6 * (2 - wheel->Place().Scale().x)});
}

void ZDECar::PlayAnimation() {
    if (!animationn) return;
    animationn->SetActive(true);
    animationn->PlayAnimation();
}

void ZDECar::StopAnimation() {
    if (!animationn) return;
    animationn->StopAnimation();
    if (&animationn->Owner() != &Owner()) animationn->SetActive(false);
}

void ZDECar::PlaySound() {
    if (loop) _audio.Loop(*this, sound);
    else if (!_audio.IsPlaying()) _audio.Play(*this, sound);
}

void ZDECar::StopSound() { _audio.Stop(); }

void ZDECar::Describe(TypeBuilder<ZDECar>& type) {
    using Self = ZDECar;
    type.Name("Game", "Zandrel.Custom.ZDECar");
    type.Base<ZDInteractive>();
    type.Field("speed", &Self::speed);
    type.Field("damp", &Self::damp);
    type.Field("randomDirection", &Self::randomDirection);
    type.Event("OnStopped", &Self::OnStopped);
    type.Event("OnStarted", &Self::OnStarted);
    type.Field("stoppingOffset", &Self::stoppingOffset);
    type.Field("sound", &Self::sound);
    type.Field("loop", &Self::loop);
    type.Field("isMoving", &Self::isMoving);
    type.Field("wheels", &Self::wheels);
    type.Method("Tap", &Self::Tap);
    type.Method("Stop", &Self::Stop);
    type.Method("PlayAnimation", &Self::PlayAnimation);
    type.Method("StopAnimation", &Self::StopAnimation);
    type.Method("PlaySound", &Self::PlaySound);
    type.Method("StopSound", &Self::StopSound);
}
template struct Registered<ZDECar>;
