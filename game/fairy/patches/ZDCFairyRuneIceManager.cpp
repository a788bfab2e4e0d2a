#include "game/fairy/patches/ZDCFairyRuneIceManager.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyRuneIceManager::Start() {
    if (ice.empty()) return Log::Error("Ice = null", this);
    std::vector<int> drawn = Plant(4);
    Log::Info(std::to_string(drawn[0]) + " " + std::to_string(drawn[1]), this);
}

float ZDCFairyRuneIceManager::SecondsToGrow() const { return static_cast<float>(Chance().Between(2, 4)); }

void ZDCFairyRuneIceManager::OnGrown(ZDClickSpawner& spot) {
    Kit::PlayEffect(spot.Owner().Below<ZDEInstantiateParticleSystem>());
}

void ZDCFairyRuneIceManager::OnAllShown() { Log::Info(" No elements", this); }

void ZDCFairyRuneIceManager::Describe(TypeBuilder<ZDCFairyRuneIceManager>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRuneIceManager");
    type.Base<RegrowingPatch>();
    type.Field("ice", &ZDCFairyRuneIceManager::ice);
}
template struct Registered<ZDCFairyRuneIceManager>;
