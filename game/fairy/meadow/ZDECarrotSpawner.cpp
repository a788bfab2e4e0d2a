#include "game/fairy/meadow/ZDECarrotSpawner.h"
#include <algorithm>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

static void ShowCarrotAs(const ZDDraggableObject* carrot, Sprite* look) {
    if (auto picture = carrot ? carrot->Owner().Below<SpriteRenderer>() : nullptr; picture && look)
        picture->sprite = look;
}

void ZDECarrotSpawner::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDECarrotSpawner::AfterLoad);
    if (spawner) {
        spawner->OnDraggableSpawned.Add(this, &ZDECarrotSpawner::Spawner_OnDraggableSpawned1);
        // The spawner hears of each carrot's end once, also of those that were pulled before a restart.
        spawner->OnDraggableAdded.Add(this, &ZDECarrotSpawner::Draggable_OnDestroyEvent);
    }
    for (const Ref<ZDSocket>& spot : targets) {
        if (!spot) continue;
        ShowCarrotAs(spot->Owner().Below<ZDDraggableObject>(), startSprite);
        spot->OnRemovedObject.Add(this, &ZDECarrotSpawner::Target_OnRemovedObject1);
    }
}

std::vector<Ref<ZDSocket>> ZDECarrotSpawner::empties() const {
    std::vector<Ref<ZDSocket>> free;
    for (const Ref<ZDSocket>& spot : targets)
        if (spot && spot->Count() == 0) free.push_back(spot);
    return free;
}

int ZDECarrotSpawner::carrotsCount() const {
    return static_cast<int>(
        std::ranges::count_if(targets, [](const Ref<ZDSocket>& spot) { return spot && spot->Count() > 0; }));
}

void ZDECarrotSpawner::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDECarrotSpawner::AfterLoad);  // a pause lets none grow faster
    int missing = std::min(maxCarrots - carrotsCount(), Kit::Count(empties()));
    for (int i = 0; i < missing; ++i) Spawn();
}

void ZDECarrotSpawner::Target_OnRemovedObject1(Object*, ZDDraggableObject* draggable) {
    ShowCarrotAs(draggable, removedSprite);
    DelayedSpawn();
}

void ZDECarrotSpawner::Spawner_OnDraggableSpawned1(Object*, ZDDraggableObject* draggable) {
    Ref<ZDSocket> spot = Kit::AnyOf(empties());
    if (spot && Kit::MoveToSocket(draggable, spot, !ZDSharing::Instance().IsLoading))
        ShowCarrotAs(draggable, startSprite);
}

void ZDECarrotSpawner::Draggable_OnDestroyEvent(Object*, ZDBehaviour*) { DelayedSpawn(); }

void ZDECarrotSpawner::DelayedSpawn() { StartRoutine(IESpawn()); }

Routine ZDECarrotSpawner::IESpawn() {
    co_await Seconds(static_cast<float>(Chance().Between(4, 6)));
    Spawn();
}

void ZDECarrotSpawner::Spawn() {
    if (spawner && !empties().empty() && spawner->AvailItemsCount() > 0) spawner->GenerateNewItem();
}

void ZDECarrotSpawner::Describe(TypeBuilder<ZDECarrotSpawner>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDECarrotSpawner");
    type.Base<ZDBehaviour>();
    type.Field("maxCarrots", &ZDECarrotSpawner::maxCarrots);
    type.Field("spawner", &ZDECarrotSpawner::spawner);
    type.Field("targets", &ZDECarrotSpawner::targets);
    type.Field("startSprite", &ZDECarrotSpawner::startSprite);
    type.Field("removedSprite", &ZDECarrotSpawner::removedSprite);
    type.Method("Spawn", &ZDECarrotSpawner::Spawn);
    type.Method("DelayedSpawn", &ZDECarrotSpawner::DelayedSpawn);
}
template struct Registered<ZDECarrotSpawner>;
