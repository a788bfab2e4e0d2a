#include "game/menus/travel/ArrivalOnFoot.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "game/menus/travel/VelmiraMap.h"

void ArrivalOnFoot::Start() { ZDSharing::Instance().onAfterLoad.Add(this, &ArrivalOnFoot::AfterLoad); }

void ArrivalOnFoot::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ArrivalOnFoot::AfterLoad);
    StartRoutine(Arrive());
}

// What the load has replaced is gone only at the end of its frame.
Routine ArrivalOnFoot::Arrive() {
    co_await NextFrame();
    co_await EndOfFrame();
    constexpr float Apart = 2, Depth = 0.5f, BagHeight = 1;
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (!room || !room->room || !room->room->SaveHierarchy) co_return;
    float x = ZDCameraManager::Instance()->CameraTransform().WorldPosition().x - 1.5f * Apart;
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active())) {
        Ref<ZDECharacterController> controller = item ? item->Owner().Get<ZDECharacterController>() : nullptr;
        if (!controller || controller->IsEnabled()) continue;
        item->UpdateCurrentGame();  // the bag
        item->Place().SetParent(&room->room->SaveHierarchy->Place());
        item->Place().SetWorldPosition({x, BagHeight, 0});
    }
    for (const auto& [doll, offset] : VelmiraMap::GetBaloonCharacters()) {
        x += Apart;
        if (doll) doll->ComeOffShelf({x, Depth});
    }
}

void ArrivalOnFoot::Describe(TypeBuilder<ArrivalOnFoot>& type) {
    type.Name("Game", "ArrivalOnFoot");
    type.Base<ZDBehaviour>();
}
template struct Registered<ArrivalOnFoot>;
