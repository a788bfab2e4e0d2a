#include "game/fairy/lift/StandOnSocketFloor.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

void StandOnSocketFloor::OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<Collider> foot = draggable->Physics()->SupportCollider();
    if (!foot || draggable->ContainsTagType("Default\\CharStandArea")) return;
    draggable->Place().SetAngles({});
    draggable->SetWorldPositionY(draggable->WorldPositionY() + WorldPositionY() - foot->Bounds().Min().y);
}

void StandOnSocketFloor::Describe(TypeBuilder<StandOnSocketFloor>& type) {
    type.Name("Game", "StandOnSocketFloor");
    type.Base<ZDResponse>();
}
template struct Registered<StandOnSocketFloor>;
