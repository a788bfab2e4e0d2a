#include "game/behaviours/doors/ZDEFixEdgeColliderBehindDoor.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

void ZDEFixEdgeColliderBehindDoor::CollisionBegan(const Collision& collision) {
    Ref<ZDDraggableObject> draggable = collision.other.Owner().Get<ZDDraggableObject>();
    if (!draggable) return;
    StopRoutines();
    StartRoutine(YFreeze(draggable));
}

Routine ZDEFixEdgeColliderBehindDoor::YFreeze(Ref<ZDDraggableObject> draggable) {
    co_await Seconds(0.2f);
    // One that was snatched and thrown meanwhile would hang in the air.
    if (draggable && !draggable->IsFalling()) draggable->Physics()->SetKinematic(true);
}

void ZDEFixEdgeColliderBehindDoor::Describe(TypeBuilder<ZDEFixEdgeColliderBehindDoor>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFixEdgeColliderBehindDoor");
    type.Base<ZDBehaviour, ContactReceiver>();
}
template struct Registered<ZDEFixEdgeColliderBehindDoor>;
