#include "game/village/workshop/ZDCVillageDiscardBabyHandOnReceive.h"
#include "engine/core/TypeBuilder.h"

void ZDCVillageDiscardBabyHandOnReceive::Describe(TypeBuilder<ZDCVillageDiscardBabyHandOnReceive>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageDiscardBabyHandOnReceive");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCVillageDiscardBabyHandOnReceive>;
