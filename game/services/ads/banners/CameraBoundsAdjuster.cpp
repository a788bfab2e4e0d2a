#include "game/services/ads/banners/CameraBoundsAdjuster.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/services/ads/banners/BannerDisplay.h"

void CameraBoundsAdjuster::Wake() {
    _camera = Camera::Main();
    _cameraBounds = _camera->Owner().Get<ZDCameraBounds>();
}

void CameraBoundsAdjuster::OnEnabled() {
    const auto cameras = ZDCameraManager::Instance();
    cameras->onRoomAfterChanged.Add(this, &CameraBoundsAdjuster::Instance_onRoomChanged);
    Instance_onRoomChanged(cameras->CurrentRoom());
}

void CameraBoundsAdjuster::OnDisabled() {
    if (auto cameras = ZDCameraManager::Instance())
        cameras->onRoomAfterChanged.Remove(this, &CameraBoundsAdjuster::Instance_onRoomChanged);
    if (_cameraBounds) _cameraBounds->bonusHeight = 0;
}

void CameraBoundsAdjuster::Start() { StartRoutine(YStart()); }

Routine CameraBoundsAdjuster::YStart() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    co_await NextFrame();
    Instance_onRoomChanged(ZDCameraManager::Instance()->CurrentRoom());
}

void CameraBoundsAdjuster::Instance_onRoomChanged(RoomInformations* room) {
    if (room && !room->IsTitle()) SetSize();
}

void CameraBoundsAdjuster::SetSize() {
    if (!_bannerDisplay)
        Log::Error("BannerDisplay null! please add the reference + the game should work fine even with this error",
                   this);
    SetCameraBounds(BannerDisplay::HeightInPixels());
}

void CameraBoundsAdjuster::SetCameraBounds(int heightInPixels) {
    _cameraBounds->bonusHeight =
        _camera->OrthographicSize() * -2 * (static_cast<float>(heightInPixels) / Device::Current().screen.y);
}

void CameraBoundsAdjuster::Describe(TypeBuilder<CameraBoundsAdjuster>& type) {
    type.Name("Game", "CameraBoundsAdjuster");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_bannerDisplay", &CameraBoundsAdjuster::_bannerDisplay);
}
template struct Registered<CameraBoundsAdjuster>;
