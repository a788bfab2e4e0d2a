#include "game/toys/vehicles/ZDEToyCar.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Maths.h"
#include "game/kit/Rest.h"
#include "game/toys/vehicles/Road.h"

namespace {
constexpr const char* ToyCarTag = "toycar";
constexpr float ToyCarSpeed = 2;
constexpr float LeastSeconds = 0.7f;  // put down at the end of its way, it whirrs on the spot
}

void ZDEToyCar::Start() {
    Collider& pick = *Draggable()->Physics()->DraggableCollider();
    offsetX = pick.BoundsAtUnitScale().extents.x - pick.Offset().x;
    Kit::RestNowAndBeforeSaves(this, &ZDEToyCar::Stop);
}

void ZDEToyCar::OnDisabled() { Stop(); }
void ZDEToyCar::OnGroundPlaced(Object*, Collider* surface) { HandleDrop(*surface); }

// Dropped from high up, it only lands.
void ZDEToyCar::OnGroundDroped(Object*, const Collision& collision) {
    if (Road::Under(*Draggable())) HandleDrop(collision.other);
}

void ZDEToyCar::HandleDrop(Collider& ground) {
    Stop();
    if (ground.Owner().Layer() != PhysicsLayer::L_FLOOR || ZDSharing::Instance().beforeSave) return;
    TaggedRoutines::Run(*this, ToyCarTag, YDrive(EndOf(ground) - offsetX));
}

float ZDEToyCar::EndOf(const Collider& floor) const {
    float end = floor.Bounds().Max().x;
    if (floor.Kind() == ColliderKind::Polygon)
        for (end = WorldPositionX(); floor.Contains({end, WorldPositionY()});) end += 0.25f;
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return room ? std::min(end, room->rightLimit) : end;
}

Routine ZDEToyCar::YDrive(float targetX) {
    ac.Loop(*this, movingSound);
    if (anim) anim->PlayTheAnimation();
    for (float seconds = 0; Draggable()->IsLoose() && !Draggable()->IsUnderFinger(); seconds += Clock::FrameTime) {
        if (seconds > LeastSeconds && std::abs(WorldPositionX() - targetX) <= 0.1f) break;
        SetWorldPositionX(Kit::MoveTowards(WorldPositionX(), targetX, ToyCarSpeed * Clock::FrameTime));
        co_await NextFrame();
    }
    Stop();
    Draggable()->ComeToRest();
}

void ZDEToyCar::Stop() {
    TaggedRoutines::Stop(*this, ToyCarTag);
    ac.Stop();
    if (!anim) return;
    anim->StopAnimation(true);
    anim->ResetAnimation(true);
}

void ZDEToyCar::Describe(TypeBuilder<ZDEToyCar>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEToyCar");
    type.Base<ZDInteractive>();
    type.Field("anim", &ZDEToyCar::anim);
    type.Field("movingSound", &ZDEToyCar::movingSound);
}
template struct Registered<ZDEToyCar>;
