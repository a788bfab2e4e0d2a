#include "game/fairy/runes/ZDCFairyRunicRoomNewGem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/spawners/ZDClickSpawner.h"

void ZDCFairyRunicRoomNewGem::OnDestroyed() {
    if (auto renderer = spawner ? spawner->Owner().Get<SpriteRenderer>() : nullptr) renderer->sprite = defaultSprite;
}

bool ZDCFairyRunicRoomNewGem::Spawn() {
    if (CanSpawn()) ac.Play(*this, sound);
    return GrowingBeds::Spawn();
}

int ZDCFairyRunicRoomNewGem::SecondsToGrow() const { return Chance().Between(20, 34); }

void ZDCFairyRunicRoomNewGem::OnPulled() {
    acEx.Play(*this, soundEx);
    SpawnLater(4);  // the bed that has just been emptied does not count yet
}

void ZDCFairyRunicRoomNewGem::DelayedSpawn() { SpawnLater(3); }

void ZDCFairyRunicRoomNewGem::SpawnLater(size_t fewEmpties) {
    GrowingBeds::DelayedSpawn();
    if (Empties().size() > fewEmpties) CallLater(&ZDCFairyRunicRoomNewGem::DelayedSpawn, 5);
}

void ZDCFairyRunicRoomNewGem::Describe(TypeBuilder<ZDCFairyRunicRoomNewGem>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRunicRoomNewGem");
    type.Base<GrowingBeds>();
    type.Field("maxItems", &ZDCFairyRunicRoomNewGem::maxItems);
    type.Field("sound", &ZDCFairyRunicRoomNewGem::sound);
    type.Field("soundEx", &ZDCFairyRunicRoomNewGem::soundEx);
    type.WorkedOut("itemCount", &ZDCFairyRunicRoomNewGem::ItemCount);
    type.Field("defaultSprite", &ZDCFairyRunicRoomNewGem::defaultSprite);
    type.Method("CanSpawn", &ZDCFairyRunicRoomNewGem::CanSpawn);
}
template struct Registered<ZDCFairyRunicRoomNewGem>;
