#include "game/village/rides/ZDCDestroyOnRegionEnter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

void ZDCDestroyOnRegionEnter::TriggerBegan(Collider&, Collider& other) {
    Ref<ZDDraggableObject> thing = other.Owner().Get<ZDDraggableObject>();
    if (thing && thing->Active() && thing->Physics()->Floats()) thing->LeaveIfUnused();
}

void ZDCDestroyOnRegionEnter::Describe(TypeBuilder<ZDCDestroyOnRegionEnter>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCDestroyOnRegionEnter");
    type.Base<ZDBehaviour, ContactReceiver>();
}
template struct Registered<ZDCDestroyOnRegionEnter>;
