#include "game/core/camera/ZDParalax.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

void ZDParalax::Wake() {
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(this, &ZDParalax::RoomChanged);
    update = false;
    Destroy(this);
}

void ZDParalax::RoomChanged(RoomInformations* room) { update = ZDGeneralGameManager::Instance()->IsStartRoom(room); }

void ZDParalax::Update() {
    if (!update) return;
    constexpr float FullTilt = 0.4f;
    float tilt = std::clamp(Device::Current().acceleration.x / FullTilt, -1.f, 1.f);
    acceleration += (tilt - acceleration) * 6 * Clock::FrameTime;
    for (size_t i = 0; i < layers.size(); ++i) {
        if (!layers[i]) continue;
        Vec3 place = layers[i]->Place().Position();
        place.x += (static_cast<float>(i) * distance * acceleration - place.x) * speed * Clock::FrameTime;
        layers[i]->Place().SetPosition(place);
    }
}

void ZDParalax::Describe(TypeBuilder<ZDParalax>& type) {
    type.Name("Game", "ZDParalax");
    type.Base<ZDBehaviour>();
    type.Field("layers", &ZDParalax::layers);
    type.Field("acceleration", &ZDParalax::acceleration);
    type.Field("update", &ZDParalax::update);
}
template struct Registered<ZDParalax>;
