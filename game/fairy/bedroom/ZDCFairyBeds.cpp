#include "game/fairy/bedroom/ZDCFairyBeds.h"
#include "engine/core/TypeBuilder.h"

void ZDCFairyBeds::Describe(TypeBuilder<ZDCFairyBeds>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyBeds");
    type.Base<BlanketBed>();
}
template struct Registered<ZDCFairyBeds>;
