#include "game/fairy/patches/GrowingBeds.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

static void ShowAs(const ZDDraggableObject* thing, const Ref<Sprite>& look) {
    if (auto picture = thing ? thing->Owner().Below<SpriteRenderer>() : nullptr; picture && look)
        picture->sprite = look;
}

void GrowingBeds::Start() {
    std::erase(targets, Ref<ZDSocket>());
    ZDSharing::Instance().onAfterLoad.Add(this, &GrowingBeds::AfterLoad);
    if (spawner) {
        spawner->OnDraggableSpawned.Add(this, &GrowingBeds::Spawner_OnDraggableSpawned);
        spawner->OnDraggableAdded.Add(this, &GrowingBeds::Draggable_OnDestroyEvent);
    }
    for (const Ref<ZDSocket>& bed : targets) {
        bed->OnReceivedObject.Add(this, &GrowingBeds::Target_OnReceivedObject);
        bed->OnRemovedObject.Add(this, &GrowingBeds::Target_OnRemovedObject);
    }
}

void GrowingBeds::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &GrowingBeds::AfterLoad);  // a pause lets nothing grow faster
    while (CanSpawn() && Spawn()) {
    }
}

std::vector<Ref<ZDSocket>> GrowingBeds::Empties() const {
    std::vector<Ref<ZDSocket>> empties = targets;
    std::erase_if(empties, [](const Ref<ZDSocket>& bed) { return !bed || bed->Count() > 0; });
    return empties;
}

int GrowingBeds::ItemCount() const { return Kit::Count(targets) - Kit::Count(Empties()); }
bool GrowingBeds::CanSpawn() const { return spawner && !Empties().empty() && ItemCount() < MostItems(); }
bool GrowingBeds::Spawn() { return !CanSpawn() || (spawner->AvailItemsCount() > 0 && spawner->GenerateNewItem()); }

void GrowingBeds::Spawner_OnDraggableSpawned(Object*, ZDDraggableObject* thing) {
    Kit::MoveToSocket(thing, Kit::AnyOf(Empties()), !ZDSharing::Instance().IsLoading);
    RollingAside::MakeRoomFor(*thing);
}

void GrowingBeds::Target_OnReceivedObject(Object*, ZDDraggableObject* thing) { ShowAs(thing, PlantedSprite()); }

void GrowingBeds::Target_OnRemovedObject(Object*, ZDDraggableObject* thing) {
    ShowAs(thing, removedSprite);
    OnPulled();
}

void GrowingBeds::DelayedSpawn() { StartRoutine(IESpawn()); }

Routine GrowingBeds::IESpawn() {
    co_await Seconds(static_cast<float>(SecondsToGrow()));
    Spawn();
}

void GrowingBeds::Describe(TypeBuilder<GrowingBeds>& type) {
    type.Name("Game", "GrowingBeds");
    type.Base<ZDBehaviour>();
    type.Field("spawner", &GrowingBeds::spawner);
    type.Field("targets", &GrowingBeds::targets);
    type.Field("removedSprite", &GrowingBeds::removedSprite);
    type.Method("Spawn", &GrowingBeds::Spawn);
    type.Method("DelayedSpawn", &GrowingBeds::DelayedSpawn);
}
template struct Registered<GrowingBeds>;
