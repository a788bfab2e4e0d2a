#include "game/menus/handover/ZDCSpecialRoomAfterLoading.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/runtime/boot/LoadGame.h"
#include "game/saving/ZDSaveManager.h"

void ZDCSpecialRoomAfterLoading::Start() {
    if (!isVisited) return ForgetRequest();
    if (auto saves = ZDSaveManager::Instance(); saves->versioning.IsUpdateInstall()) {
        saves->versioning.AddCurrentGameVersion();
        saves->Save();
    }
    StartRoutine(YEnterRoom());
}

Routine ZDCSpecialRoomAfterLoading::YEnterRoom() {
    while (!ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    co_await NextFrame();
    ZDCameraManager::Instance()->GoToRoom(Settings::GetText("ROOM_NAME"), -0.1f, 0);
    ForgetRequest();
}

void ZDCSpecialRoomAfterLoading::ForgetRequest() {
    if (!Settings::GetText("ROOM_NAME").empty()) Settings::Set("ROOM_NAME", "");
    LoadGame::OverrideScene.clear();
}

void ZDCSpecialRoomAfterLoading::OnFocus(bool focused) {
    if (focused) ZDCameraManager::Instance()->GoToRoom(_roomName, -0.1f, 0);
}

void ZDCSpecialRoomAfterLoading::Describe(TypeBuilder<ZDCSpecialRoomAfterLoading>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCSpecialRoomAfterLoading");
    type.Base<ZDBehaviour>();
    type.Field("isVisited", &ZDCSpecialRoomAfterLoading::isVisited);
    type.Field("_roomName", &ZDCSpecialRoomAfterLoading::_roomName);
}
template struct Registered<ZDCSpecialRoomAfterLoading>;
