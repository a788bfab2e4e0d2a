#include "game/village/workshop/ZDCVillageFirePlaceSteam.h"
#include "engine/core/TypeBuilder.h"

void ZDCVillageFirePlaceSteam::Describe(TypeBuilder<ZDCVillageFirePlaceSteam>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageFirePlaceSteam");
    type.Base<Component>();
}
template struct Registered<ZDCVillageFirePlaceSteam>;
