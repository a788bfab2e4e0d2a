#include "game/core/world/ZDGeneralGameManager.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/device/Window.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"

namespace {
constexpr const char* ResetMark = "RESET";  // from a reset until the next scene has greeted the player
}

void ZDGeneralGameManager::HandleAwake() {
    ManagerSingleton::HandleAwake();
    Window::KeepScreenAwake();
    FrameLoop::targetFramerate = 60;
    if (rooms.empty()) {
        std::vector<Ref<ZDRoom>> inScene;
        Scenes::All(inScene, Where::ActiveScene, Inactive::Include);
        for (const Ref<ZDRoom>& room : inScene) rooms.push_back(room->RoomTag);
    }
    ZDGameManager::Instance()->onBeforeReset.AddOnce(this, &ZDGeneralGameManager::OnBeforeReset);
}

void ZDGeneralGameManager::HandleStart() {
    ZDCameraManager::Instance()->GoToRoom(startRoom, 0.5f, 0);
    if (!Settings::Has(ResetMark)) return;
    if (auto sounds = ZDSoundManager::Instance()) sounds->PlayGiftSound("Reset");
    Settings::Delete(ResetMark);
}

void ZDGeneralGameManager::HandleDisable() {
    if (auto game = ZDGameManager::Instance()) game->onBeforeReset.Remove(this, &ZDGeneralGameManager::OnBeforeReset);
}

void ZDGeneralGameManager::OnBeforeReset(Object*) { Settings::Set(ResetMark, 0); }

bool ZDGeneralGameManager::IsStartRoom(const RoomInformations* room) const {
    return room && !rooms.empty() && room->RoomName == rooms.front().RoomName;
}

RoomInformations* ZDGeneralGameManager::ReturnReferencedRoom(const RoomInformations* info) {
    return info ? ReturnReferencedRoom(info->RoomName) : nullptr;
}

RoomInformations* ZDGeneralGameManager::ReturnReferencedRoom(std::string_view name) {
    auto found =
        std::find_if(rooms.begin(), rooms.end(), [&](const RoomInformations& room) { return room.RoomName == name; });
    return found == rooms.end() ? nullptr : &*found;
}

void ZDGeneralGameManager::Describe(TypeBuilder<ZDGeneralGameManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDGeneralGameManager");
    type.Base<Asset, IManager>();
    type.Field("startRoom", &ZDGeneralGameManager::startRoom);
    type.Field("rooms", &ZDGeneralGameManager::rooms);
}
template struct Registered<ZDGeneralGameManager>;
