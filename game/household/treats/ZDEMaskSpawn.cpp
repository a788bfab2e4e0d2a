#include "game/household/treats/ZDEMaskSpawn.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/treats/Filling.h"

void ZDEMaskSpawn::Start() {
    Filling::Bake(maskToSpawn, Owner());
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>()) food->OnConsumed.Add(this, &ZDEMaskSpawn::HandleConsumed);
}

void ZDEMaskSpawn::HandleConsumed(Object*) {
    if (!maskToSpawn) return;
    Ref<ZDDraggableObject> mask = Filling::Serve(*maskToSpawn);
    mask->SetWorldPosition(WorldPosition());
    mask->BeginDrop();  // only what stands in a room is saved
}

void ZDEMaskSpawn::Describe(TypeBuilder<ZDEMaskSpawn>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMaskSpawn");
    type.Base<ZDBehaviour>();
    type.Field("maskToSpawn", &ZDEMaskSpawn::maskToSpawn);
}
template struct Registered<ZDEMaskSpawn>;
