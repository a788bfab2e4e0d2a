#include "game/core/spawners/ZDClickSpawnerSaver.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDClickSpawnerSaver::Start() {
    Fill(clickSpawner);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDClickSpawnerSaver::AfterLoad);
}
void ZDClickSpawnerSaver::OnDestroyed() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDClickSpawnerSaver::AfterLoad);
}

void ZDClickSpawnerSaver::AfterLoad() {
    if (!clickSpawner) return;
    if (!clickSpawner->poolTransform && poolTarget.IsAssigned())
        clickSpawner->poolTransform = &poolTarget.Target()->Place();
    if (!clickSpawner->spawnTarget && spawnTarget.IsAssigned())
        clickSpawner->spawnTarget = &spawnTarget.Target()->Place();
}

void ZDClickSpawnerSaver::Describe(TypeBuilder<ZDClickSpawnerSaver>& type) {
    type.Name("Game", "Zandrel.Core.ZDClickSpawnerSaver");
    type.Base<ZDBehaviour>();
    type.Field("poolTarget", &ZDClickSpawnerSaver::poolTarget);
    type.Field("spawnTarget", &ZDClickSpawnerSaver::spawnTarget);
}
template struct Registered<ZDClickSpawnerSaver>;
