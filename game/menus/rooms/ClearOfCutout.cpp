#include "game/menus/rooms/ClearOfCutout.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "game/core/camera/ZDCameraManager.h"

void ClearOfCutout::Start() {
    homeX = LocalPositionX();
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ClearOfCutout::RoomChanged);
}

float ClearOfCutout::Inward(bool atLeftEnd, float margin) {
    const Device& device = Device::Current();
    float pixels = atLeftEnd ? device.safeArea.x : device.screen.x - device.safeArea.Right();
    float unitsPerPixel = 2 * ZDCameraManager::Instance()->GameCamera().OrthographicSize() / device.screen.y;
    return std::max(pixels * unitsPerPixel - margin, 0.f);
}

void ClearOfCutout::RoomChanged(RoomInformations*) {
    float inward = Inward(atLeftEnd, margin);
    SetLocalPositionX(homeX + (atLeftEnd ? inward : -inward));
}

void ClearOfCutout::Describe(TypeBuilder<ClearOfCutout>& type) {
    type.Name("Game", "ClearOfCutout");
    type.Base<ZDBehaviour>();
    type.NeverSaved();
    type.Field("atLeftEnd", &ClearOfCutout::atLeftEnd);
    type.Field("margin", &ClearOfCutout::margin);
}
template struct Registered<ClearOfCutout>;
