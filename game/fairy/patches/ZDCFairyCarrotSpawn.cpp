#include "game/fairy/patches/ZDCFairyCarrotSpawn.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDCFairyCarrotSpawn::Start() {
    if (carrots.empty()) return Log::Error("Carrots = null", this);
    Plant(3);
}

void ZDCFairyCarrotSpawn::Describe(TypeBuilder<ZDCFairyCarrotSpawn>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyCarrotSpawn");
    type.Base<RegrowingPatch>();
    type.Field("carrots", &ZDCFairyCarrotSpawn::carrots);
}
template struct Registered<ZDCFairyCarrotSpawn>;
