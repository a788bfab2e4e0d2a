#include "game/household/treats/ZDEMaskSpawn.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Holders.h"

void ZDEMaskSpawn::Start() {
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>()) food->OnConsumed.Add(this, &ZDEMaskSpawn::HandleConsumed);
}

void ZDEMaskSpawn::HandleConsumed(Object* sender) {
    if (!maskToSpawn) return;
    maskToSpawn->LetGo();
    if (Ref<ZDSocket> worn = Kit::SocketOf(*maskToSpawn)) worn->Remove(maskToSpawn);
    ZDUtilities::FreeTransform(*maskToSpawn);
    if (Ref<ZDEFoodItem> food = As<ZDEFoodItem>(sender)) maskToSpawn->SetWorldPosition(food->WorldPosition());
    maskToSpawn->Place().SetScale({1, 1, 1});
    maskToSpawn->SetActive(true);
    maskToSpawn->BeginDrop();  // only what stands in a room is saved
}

void ZDEMaskSpawn::Describe(TypeBuilder<ZDEMaskSpawn>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMaskSpawn");
    type.Base<ZDBehaviour>();
    type.Field("maskToSpawn", &ZDEMaskSpawn::maskToSpawn);
}
template struct Registered<ZDEMaskSpawn>;
