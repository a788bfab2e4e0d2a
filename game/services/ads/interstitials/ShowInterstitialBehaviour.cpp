#include "game/services/ads/interstitials/ShowInterstitialBehaviour.h"
#include <algorithm>
#include <cctype>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/services/ads/interstitials/InterstitialAdsBehaviour.h"

void ShowInterstitialBehaviour::Start() {
    GetAllRoomNavigators();
    for (const Ref<ZDRoomNavigator>& arrow : _roomNavigators) {
        const Ref<ZDRoom> room = arrow->Owner().Above<ZDRoom>();
        if (IsSpecialRoom(arrow->goToRoom.RoomName) || (room && IsSpecialRoom(room->RoomTag.RoomName))) continue;
        arrow->OnPointerDown.Add(this, &ShowInterstitialBehaviour::Item_OnPointerDown);
    }
}

void ShowInterstitialBehaviour::GetAllRoomNavigators() {
    _roomNavigators = ZDUtilities::FindAllComponentsOfType<ZDRoomNavigator>();
}

bool ShowInterstitialBehaviour::IsSpecialRoom(std::string roomName) const {
    std::ranges::transform(roomName, roomName.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return std::ranges::any_of(specialRoomNames,
                               [&](const auto& part) { return roomName.find(part) != roomName.npos; });
}

void ShowInterstitialBehaviour::Item_OnPointerDown(Object*, Vec2) {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    if (room && !room->RoomName.empty() && IsSpecialRoom(room->RoomName)) return;
    if (!Clock::Reached(clickDelta + SecondsBetweenCountedTaps)) return;
    clickDelta = Clock::Now();
    const std::string count = "Interstitial Room Counter:" + std::to_string(++_currentRoomCounter);
    Log::Info(count);
    if (interstitialRoomCounter == 0 || _currentRoomCounter % interstitialRoomCounter != 0) return;

    Log::Info(count + " = maxRoomCounter" + std::to_string(interstitialRoomCounter));
    if (_interstitialAdsBehaviour->ShowFakeInterstitial()) {
        _currentRoomCounter = 0;
    } else {
        Log::Info("Interstitial not found, room counter wont increment");
        --_currentRoomCounter;
    }
}

void ShowInterstitialBehaviour::Describe(TypeBuilder<ShowInterstitialBehaviour>& type) {
    type.Name("Game", "ShowInterstitialBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_interstitialAdsBehaviour", &ShowInterstitialBehaviour::_interstitialAdsBehaviour);
    type.Field("interstitialRoomCounter", &ShowInterstitialBehaviour::interstitialRoomCounter);
    type.Field("_currentRoomCounter", &ShowInterstitialBehaviour::_currentRoomCounter);
    type.Field("specialRoomNames", &ShowInterstitialBehaviour::specialRoomNames);
}
template struct Registered<ShowInterstitialBehaviour>;
