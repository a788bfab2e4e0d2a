#include "game/fairy/runes/ZDCFairyRunicRoomNewGem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Lists.h"

static void DressGem(const Component& gem, Sprite* sprite) {
    if (Ref<SpriteRenderer> renderer = gem.Owner().Below<SpriteRenderer>()) renderer->sprite = sprite;
}

void ZDCFairyRunicRoomNewGem::Start() {
    std::erase(targets, Ref<ZDSocket>());
    if (spawner) spawner->OnDraggableSpawned.Add(this, &ZDCFairyRunicRoomNewGem::Spawner_OnDraggableSpawned);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyRunicRoomNewGem::AfterLoad);
    for (const Ref<ZDSocket>& bed : targets) {
        bed->OnReceivedObject.Add(this, &ZDCFairyRunicRoomNewGem::Target_OnReceivedObject);
        bed->OnRemovedObject.Add(this, &ZDCFairyRunicRoomNewGem::Target_OnRemovedObject);
    }
}

void ZDCFairyRunicRoomNewGem::OnDestroyed() {
    if (auto renderer = spawner ? spawner->Owner().Get<SpriteRenderer>() : nullptr) renderer->sprite = defaultSprite;
}

void ZDCFairyRunicRoomNewGem::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDCFairyRunicRoomNewGem::AfterLoad);  // no pause grows gems
    empties = targets;
    std::erase_if(empties, [](const Ref<ZDSocket>& bed) { return !bed || bed->Count() > 0; });
    while (CanSpawn() && Spawn()) {
    }
}

bool ZDCFairyRunicRoomNewGem::Spawn() {
    if (!spawner) return false;
    if (!CanSpawn()) return true;
    ac.Play(*this, sound);
    return spawner->AvailItemsCount() > 0 && spawner->GenerateNewItem();
}

void ZDCFairyRunicRoomNewGem::Spawner_OnDraggableSpawned(Object*, ZDDraggableObject* draggable) {
    if (Ref<ZDSocket> bed = Kit::AnyOf(empties)) bed->Receive(draggable);
}

// Also for a gem that the player puts back: its bed must not be given a second one.
void ZDCFairyRunicRoomNewGem::Target_OnReceivedObject(Object* sender, ZDDraggableObject* draggable) {
    draggable->OnDestroyEvent.AddOnce(this, &ZDCFairyRunicRoomNewGem::Draggable_OnDestroyEvent);
    DressGem(*draggable, defaultSprite);
    if (std::erase(empties, Ref<ZDSocket>(dynamic_cast<ZDSocket*>(sender))) > 0) ++itemCount;
}

void ZDCFairyRunicRoomNewGem::Target_OnRemovedObject(Object* sender, ZDDraggableObject* draggable) {
    --itemCount;
    acEx.Play(*this, soundEx);
    DelayedSpawn();
    empties.push_back(dynamic_cast<ZDSocket*>(sender));
    DressGem(*draggable, removedSprite);
}

void ZDCFairyRunicRoomNewGem::Draggable_OnDestroyEvent(Object* sender) {
    DressGem(dynamic_cast<Component&>(*sender), defaultSprite);
    DelayedSpawn();
}

void ZDCFairyRunicRoomNewGem::DelayedSpawn() {
    StartRoutine(IESpawn());
    if (empties.size() > 3) CallLater(&ZDCFairyRunicRoomNewGem::DelayedSpawn, 5);
}

Routine ZDCFairyRunicRoomNewGem::IESpawn() {
    co_await Seconds(static_cast<float>(Chance().Between(20, 34)));
    Spawn();
}

void ZDCFairyRunicRoomNewGem::Describe(TypeBuilder<ZDCFairyRunicRoomNewGem>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRunicRoomNewGem");
    type.Base<ZDBehaviour>();
    type.Field("maxItems", &ZDCFairyRunicRoomNewGem::maxItems);
    type.Field("spawner", &ZDCFairyRunicRoomNewGem::spawner);
    type.Field("targets", &ZDCFairyRunicRoomNewGem::targets);
    type.Field("sound", &ZDCFairyRunicRoomNewGem::sound);
    type.Field("soundEx", &ZDCFairyRunicRoomNewGem::soundEx);
    type.Field("itemCount", &ZDCFairyRunicRoomNewGem::itemCount);
    type.Field("defaultSprite", &ZDCFairyRunicRoomNewGem::defaultSprite);
    type.Field("removedSprite", &ZDCFairyRunicRoomNewGem::removedSprite);
    type.Method("Spawn", &ZDCFairyRunicRoomNewGem::Spawn);
    type.Method("CanSpawn", &ZDCFairyRunicRoomNewGem::CanSpawn);
    type.Method("DelayedSpawn", &ZDCFairyRunicRoomNewGem::DelayedSpawn);
}
template struct Registered<ZDCFairyRunicRoomNewGem>;
