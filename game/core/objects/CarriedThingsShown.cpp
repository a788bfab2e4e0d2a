#include "game/core/objects/CarriedThingsShown.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"

CarriedThingsShown::CarriedThingsShown(const ZDDraggableObject* viewer, bool (*counts)(const ZDDraggableObject&)) {
    Ref<ZDCameraManager> fingers = ZDCameraManager::Instance();
    if (!fingers) return;
    for (const auto& [finger, held] : fingers->InputsWithObjects()) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(held.Input.Get());
        if (!thing || thing == viewer || !thing->isMoving || thing->Physics()->Simulated()) continue;
        if (counts && !counts(*thing)) continue;
        thing->Physics()->SetSimulated(true);
        shown->push_back(thing);
    }
}

CarriedThingsShown::~CarriedThingsShown() {
    for (const Ref<ZDDraggableObject>& thing : *shown)
        if (thing && thing->isMoving) thing->Physics()->SetSimulated(false);  // else it was let go meanwhile
}
