#include "game/toys/vehicles/RideOn.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderLock.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Maths.h"
#include "game/toys/vehicles/ZDERollerblades.h"
#include "game/toys/vehicles/ZDESkateboard.h"

template <class Self, class Parent> float RideOn<Self, Parent>::GetCameraLeft() const {
    return ZDCameraBounds::Instance()->Rect().xMin() + cameraLimitOffset;
}
template <class Self, class Parent> float RideOn<Self, Parent>::GetCameraRight() const {
    return ZDCameraBounds::Instance()->Rect().xMax() - cameraLimitOffset;
}

template <class Self, class Parent> bool RideOn<Self, Parent>::NoteDirection() {
    Vec2 position = this->WorldPosition();
    if ((position - previousPosition).Length() < 0.1f) return false;
    goingLeft = position.x < previousPosition.x;
    previousPosition = position;
    return true;
}

template <class Self, class Parent>
void RideOn<Self, Parent>::StartRoll(Collider* surface, ZDDraggableObject& moved, Collider* outOfReach) {
    StopRoll();
    if (!ZDSharing::Instance().beforeSave) roll = this->StartRoutine(YRoll(surface, &moved, outOfReach));
}

template <class Self, class Parent> void RideOn<Self, Parent>::StopRoll() {
    this->StopRoutine(std::exchange(roll, {}));
    voice.Stop();
    previousPosition = this->WorldPosition();
}

template <class Self, class Parent>
Routine RideOn<Self, Parent>::YRoll(Ref<Collider> surface, Ref<ZDDraggableObject> moved, Ref<Collider> outOfReach) {
    ColliderLock lock = outOfReach ? outOfReach->Lock() : ColliderLock();
    while (moved && !moved->HaveASocketParent() && !moved->IsUnderFinger() && CanRoll(surface, *moved)) {
        voice.Loop(*this, rollSound);
        float step = rollDistance * Kit::Clamp01(Clock::FrameTime * speed);
        moved->SetWorldPositionX(moved->WorldPositionX() + (goingLeft ? -step : step));
        co_await NextFrame();
    }
    StopRoll();
    if (moved) moved->ComeToRest();
}

template <class Self, class Parent>
bool RideOn<Self, Parent>::CanRoll(const Collider* surface, ZDDraggableObject& moved) {
    if (!surface || !IsRidden()) return false;
    const Box area = moved.Physics()->DraggableCollider()->Bounds();
    if (goingLeft ? area.Min().x < GetCameraLeft() : area.Max().x > GetCameraRight()) return false;
    const float x = this->WorldPositionX();
    // Measured under the wheels: worn blades have their origin at the ankles, which may be above the floor's far side.
    if (surface->Kind() == ColliderKind::Polygon) return surface->Contains({x, moved.Physics()->Foot()});
    if (surface->Kind() != ColliderKind::Edge) return false;
    Box edge = surface->Bounds();
    return goingLeft ? edge.Min().x < x - stoppingOffset : edge.Max().x > x + stoppingOffset;
}

template <class Self, class Parent> void RideOn<Self, Parent>::DescribeRoll(TypeBuilder<Self>& type) {
    type.template Base<Parent>();
    type.Field("rollDistance", &Self::rollDistance);
    type.Field("speed", &Self::speed);
    type.Field("rollSound", &Self::rollSound);
    type.Field("stoppingOffset", &Self::stoppingOffset);
    type.Field("cameraLimitOffset", &Self::cameraLimitOffset);
}

template class RideOn<ZDESkateboard, ZDInteractive>;
template class RideOn<ZDERollerblades, ZDEShoes>;
