#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"

Vec2 ZDSensitiveTargetBase::TestPoint() const { return WorldPosition() + Vec2{0, yOffset}; }

bool ZDSensitiveTargetBase::ShouldValidate(const ISensitive& region) const {
    const Type* type = &TypeOf(static_cast<const Object&>(region));
    return type == &TypeOf<ZDSocket>() ? targets & Socket : type == &TypeOf<ZDHovering>() ? targets & Hover : false;
}

bool ZDSensitiveTargetBase::IsComppatibleWith(SensitiveTarget flags) const { return (targets & flags) == flags; }

bool ZDSensitiveTargetBase::IsDraggableInRadius(ZDDraggableObject* draggable, Vec2 pointerPosition) const {
    if (!IsEnabled() || !Owner().IsActiveInHierarchy()) return false;
    if (radius == 0) return true;
    Vec2 center = TestPoint();
    ZDPhysics& physics = *draggable->Physics();
    switch (physics.sweepType) {
    case ZDPhysics::SweepType::PhysicsCast: {
        bool simulated = physics.Simulated();
        physics.SetSimulated(true);  // a held object is hidden from queries
        std::array<Ref<Collider>, 128> hits;
        int count = engine::Physics::OverlapCircle(center, radius, LayerMask::Of(PhysicsLayer::L_INTERACTIVE), hits);
        physics.SetSimulated(simulated);
        Collider* pick = physics.DraggableCollider();
        return std::any_of(hits.begin(), hits.begin() + count,
                           [&](const Ref<Collider>& hit) { return hit.Get() == pick; });
    }
    case ZDPhysics::SweepType::RaycastFromPivot: return (center - draggable->WorldPosition()).Length() < radius;
    case ZDPhysics::SweepType::RaycastFromMouse: return (center - pointerPosition).Length() < radius;
    case ZDPhysics::SweepType::UseCustom:
        return Intersects(center, physics.boxSize, draggable->WorldPosition() + physics.boxOffset);
    }
    throw std::logic_error("This should not happen!!!");
}

bool ZDSensitiveTargetBase::Intersects(Vec2 circle, Vec2 boxSize, Vec2 boxPos) const {
    Vec2 past{std::max(std::abs(circle.x - boxPos.x) - boxSize.x / 2, 0.f),
              std::max(std::abs(circle.y - boxPos.y) - boxSize.y / 2, 0.f)};
    return Dot(past, past) <= radius * radius;
}

std::vector<Ref<ZDDraggableObject>> ZDSensitiveTargetBase::DraggablesList() const {
    return Owner().AllBelow<ZDDraggableObject>();
}

void ZDSensitiveTargetBase::Describe(TypeBuilder<ZDSensitiveTargetBase>& type) {
    type.Name("Game", "Zandrel.Core.ZDSensitiveTargetBase");
    type.Base<ZDBehaviour>();
    type.Field("targets", &ZDSensitiveTargetBase::targets);
    type.Field("animate", &ZDSensitiveTargetBase::animate);
    type.Field("yOffset", &ZDSensitiveTargetBase::yOffset);
    type.Field("radius", &ZDSensitiveTargetBase::radius);
}
template struct Registered<ZDSensitiveTargetBase>;

void Describe(TypeBuilder<ZDSensitiveTargetBase::SensitiveTarget>& type) {
    type.Name("Game", "Zandrel.Core.ZDSensitiveTargetBase+SensitiveTarget");
    type.Choice("Socket", ZDSensitiveTargetBase::Socket);
    type.Choice("Hover", ZDSensitiveTargetBase::Hover);
}
template struct Registered<ZDSensitiveTargetBase::SensitiveTarget>;
