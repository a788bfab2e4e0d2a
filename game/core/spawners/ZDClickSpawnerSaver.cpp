#include "game/core/spawners/ZDClickSpawnerSaver.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDClickSpawnerSaver::Start() { ZDSharing::Instance().onAfterLoad.Add(this, &ZDClickSpawnerSaver::AfterLoad); }

void ZDClickSpawnerSaver::AfterLoad() {
    Ref<ZDClickSpawner> spawner = Owner().Get<ZDClickSpawner>();
    if (!spawner) return;
    if (!spawner->poolTransform && poolTarget.IsAssigned()) spawner->poolTransform = &poolTarget.Target()->Place();
    if (!spawner->spawnTarget && spawnTarget.IsAssigned()) spawner->spawnTarget = &spawnTarget.Target()->Place();
}

void ZDClickSpawnerSaver::Describe(TypeBuilder<ZDClickSpawnerSaver>& type) {
    type.Name("Game", "Zandrel.Core.ZDClickSpawnerSaver");
    type.Base<ZDBehaviour>();
    type.Field("poolTarget", &ZDClickSpawnerSaver::poolTarget);
    type.Field("spawnTarget", &ZDClickSpawnerSaver::spawnTarget);
}
template struct Registered<ZDClickSpawnerSaver>;
