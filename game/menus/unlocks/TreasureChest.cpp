#include "game/menus/unlocks/TreasureChest.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "game/menus/unlocks/PersistentUnlockTagsBehaviour.h"

void TreasureChest::Start() {
    objectTag->OnUnlockedStatusChanged.Add(this, &TreasureChest::ShowState);
    ShowState(objectTag->IsUnlocked());
}

void TreasureChest::OnPointerDown(Object*, Vec2) { Open(); }

void TreasureChest::Open() {
    if (objectTag->IsUnlocked()) return;
    Kit::PlaySoundAt(*this, openSound);
    PersistentUnlockTagsBehaviour::Instance()->Unlock(*objectTag);
    Joys::Celebrate(WorldPosition());
}

void TreasureChest::ShowState(bool isOpen) {
    Kit::Show(shut, !isOpen);
    Kit::Show(open, isOpen);
}

void TreasureChest::Describe(TypeBuilder<TreasureChest>& type) {
    type.Name("Game", "TreasureChest");
    type.Base<ZDInteractive>();
    type.Field("objectTag", &TreasureChest::objectTag);
    type.Field("shut", &TreasureChest::shut);
    type.Field("open", &TreasureChest::open);
    type.Field("openSound", &TreasureChest::openSound);
    type.Method("Open", &TreasureChest::Open);
}
template struct Registered<TreasureChest>;
