#include "game/saving/travel/Travellers.h"
#include "engine/core/Log.h"
#include "engine/physics/Body.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/characters/wearables/ZDEClothItem.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/shelf/BottomMenu.h"

// The fault of one doll is logged. Thrown, it would fail the whole save, or make a load reset all games.

namespace {
Ref<ZDECharacterController> DollOf(const ZDShareItem& item) {
    Ref<ZDECharacterController> character = item.Owner().Get<ZDECharacterController>();
    return character && character->IsEnabled() ? character : nullptr;
}

template <class F> void ForEachDoll(F use) {
    for (const Ref<ZDECharacterController>& doll : std::vector(ZDECharacterController::characters))
        if (doll) Log::Try([&] { use(*doll); }, doll);
}
}

bool Travellers::IsCharacter(const ZDShareItem& item) { return item.Owner().Get<ZDECharacterController>(); }

bool Travellers::IsLooseClothing(const ZDShareItem& item) {
    const SceneObject& object = item.Owner();
    return (object.Get<ZDEShoes>() || object.Get<ZDEClothItem>()) && !object.Above<ZDECharacterController>();
}

bool Travellers::IsForcedHidden(const ZDShareItem& character) {
    return character.Owner().Get<ZDECharacterController>()->forcedHidden;
}

void Travellers::PullAllOutFromMenu() {
    ForEachDoll([](ZDECharacterController& doll) { doll.PullOutFromMenu(); });
}

void Travellers::ForgetVisibility() {
    ForEachDoll([](ZDECharacterController& doll) {
        doll.Visibility()->isVisibleStatus = ZDEVisibility::VisibleStatus::Unknown;
    });
}

void Travellers::ShelveVisitor(const ZDShareItem& character) {
    Ref<ZDECharacterController> doll = DollOf(character);
    if (!doll) return;
    Log::Try(
        [&] {
            doll->ForceUpdatePositions();
            if (Ref<Body> body = doll->Owner().Get<Body>()) body->SetBodyType(BodyType::Kinematic);
            if (doll->addToMenu) doll->ForceAddToMenu(BottomMenu::Slot::First, BottomMenu::Arrival::Snap);
        },
        doll);
}

bool Travellers::ShelveHomecomer(const ZDShareItem& item) {
    Ref<ZDECharacterController> doll = DollOf(item);
    if (doll) Log::Try([&] { doll->ForceAddToMenu(); }, doll);
    return doll;
}

void Travellers::RemoveFromMenu(const ZDShareItem& character) {
    Ref<ZDECharacterController> doll = DollOf(character);
    if (auto menu = BottomMenu::Instance(); menu && doll) menu->RemoveIfInMenu(doll->GetGroupString(), doll->Owner());
}
