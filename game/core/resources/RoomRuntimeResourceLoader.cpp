#include "game/core/resources/RoomRuntimeResourceLoader.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/resources/RuntimeResourceBase.h"
#include "game/core/world/ZDRoom.h"

void RoomRuntimeResourceLoader::Start() {
    if (!Room) {
        Log::Error("Room is not assigned!", this);
        return;
    }
    Owner().AllBelow(_resources, Inactive::Include);
    auto cameraManager = ZDCameraManager::Instance();
    if (!cameraManager) return;
    cameraManager->onRoomChanged.Add(this, &RoomRuntimeResourceLoader::RoomChanged);
    RoomChanged(cameraManager->CurrentRoom());
}

void RoomRuntimeResourceLoader::RoomChanged(RoomInformations* room) {
    if (!Room) return;
    bool isHere = Room->IsInThisRoom(room);
    for (const Ref<RuntimeResourceBase>& resource : _resources) {
        if (!resource || !resource->LoadOnRoomChange()) continue;
        if (isHere) resource->Load();
        else resource->Unload();
    }
}

void RoomRuntimeResourceLoader::Describe(TypeBuilder<RoomRuntimeResourceLoader>& type) {
    type.Name("Game", "Zandrel.Core.RoomRuntimeResourceLoader");
    type.Base<ZDBehaviour>();
    type.Field("Room", &RoomRuntimeResourceLoader::Room);
}
template struct Registered<RoomRuntimeResourceLoader>;
