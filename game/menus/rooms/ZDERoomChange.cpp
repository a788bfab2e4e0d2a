#include "game/menus/rooms/ZDERoomChange.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"

void ZDERoomChange::Wake() { Place().SetScale({0, 0, 0}); }
void ZDERoomChange::Start() { StartRoutine(YWaitForRoom()); }

Routine ZDERoomChange::YWaitForRoom() {
    while (!ZDCameraManager::Instance() || !ZDCameraManager::Instance()->CurrentRoom()) co_await NextFrame();
    auto cameras = ZDCameraManager::Instance();
    cameras->onRoomChanged.Add(this, &ZDERoomChange::DisableIfBad);
    DisableIfBad(cameras->CurrentRoom());
}

void ZDERoomChange::DisableIfBad(RoomInformations* room) {
    bool listed = room && std::ranges::count(ignoredRooms, room->RoomName, &RoomInformations::RoomName) > 0;
    Place().SetScale(listed != onlyInListedRooms ? Vec3{0, 0, 0} : Vec3{1, 1, 1});
}

void ZDERoomChange::Describe(TypeBuilder<ZDERoomChange>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDERoomChange");
    type.Base<ZDBehaviour>();
    type.Field("ignoredRooms", &ZDERoomChange::ignoredRooms);
    type.Field("onlyInListedRooms", &ZDERoomChange::onlyInListedRooms);
}
template struct Registered<ZDERoomChange>;
