#include "game/services/analytics/RoomSessionHandler.h"
#include <algorithm>
#include <cctype>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDRoom.h"
#include "game/services/analytics/AnalyticEventPipe.h"
#include "game/services/analytics/AnalyticsServiceUtils.h"

void RoomSessionHandler::Wake() {
    if (!AnalyticsServiceUtils::CheckIfServiceShouldWork()) return;
    // Behind the game manager, whose pause leaves the room.
    ApplicationEvents::Instance()->Pause.Add(101, this, &RoomSessionHandler::ApplicationPause);
    dateTime = Date::Now();
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &RoomSessionHandler::HandleOnRoomChanged);
}

void RoomSessionHandler::HandleOnRoomChanged(RoomInformations* room) {
    const std::string timeSpent = GetTimeSpentIntoTheRoom();
    if (!room || room->IsTitle()) return;
    if (lastRoom) {
        std::string name = lastRoom->RoomTag.RoomName;
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        eventPipe->InvokeCustomEvent("room_session", {{"time_spent", timeSpent}, {"room_name", name}});
    }
    lastRoom = room->room;
}

std::string RoomSessionHandler::GetTimeSpentIntoTheRoom() {
    roomTime = (GetTime() + 5) / 10 * 10;
    dateTime = Date::Now();
    return FormatTimer(roomTime);
}

int RoomSessionHandler::GetTime() const {
    constexpr float Longest = 2e9f;  // the clock may have been set to any year meanwhile
    const auto ago = static_cast<float>(static_cast<double>(dateTime - Date::Now()) / Date::Second);
    return static_cast<int>(std::min(std::abs(std::floor(ago)), Longest));
}

std::string RoomSessionHandler::FormatTimer(int seconds) {
    return std::to_string(seconds / 60) + "_" + std::to_string(seconds % 60);
}

void RoomSessionHandler::Describe(TypeBuilder<RoomSessionHandler>& type) {
    type.Name("Game", "Zandrel.Analytics.RoomSessionHandler");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("eventPipe", &RoomSessionHandler::eventPipe);
}
template struct Registered<RoomSessionHandler>;
