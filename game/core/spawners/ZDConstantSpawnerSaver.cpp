#include "game/core/spawners/ZDConstantSpawnerSaver.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ZDConstantSpawner.h"

void ZDConstantSpawnerSaver::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDConstantSpawnerSaver::AfterLoad);
}

void ZDConstantSpawnerSaver::AfterLoad() {
    Ref<ZDConstantSpawner> spawner = Owner().Get<ZDConstantSpawner>();
    if (!spawner) return;
    if (!spawner->poolTransform && poolTarget.IsAssigned()) spawner->poolTransform = &poolTarget.Target()->Place();
    auto& targets = spawner->spawnTargets;
    for (size_t i = 0; i < std::min(targets.size(), spawnTargets.size()); ++i)
        if (!targets[i] && spawnTargets[i].IsAssigned()) targets[i] = &spawnTargets[i].Target()->Place();
}

void ZDConstantSpawnerSaver::Describe(TypeBuilder<ZDConstantSpawnerSaver>& type) {
    type.Name("Game", "Zandrel.Core.ZDConstantSpawnerSaver");
    type.Base<ZDBehaviour>();
    type.Field("poolTarget", &ZDConstantSpawnerSaver::poolTarget);
    type.Field("spawnTargets", &ZDConstantSpawnerSaver::spawnTargets);
}
template struct Registered<ZDConstantSpawnerSaver>;
