#pragma once
#include <string>
#include "engine/core/Date.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class AnalyticEventPipe;
struct RoomInformations;
class ZDRoom;

/// Reports at each change of room how long the player stayed, by the wall clock and to the nearest ten seconds.
/// The title is no room of its own: time spent there is reported under the room before it.
class RoomSessionHandler : public Component {
public:
    Ref<AnalyticEventPipe> eventPipe;

    std::string GetTimeSpentIntoTheRoom();        // also begins the next measurement
    int GetTime() const;                          // in seconds, rounded up
    static std::string FormatTimer(int seconds);  // 130 gives "2_10"

protected:
    void Wake() override;

private:
    Ref<ZDRoom> lastRoom;  // none at the start and after a pause
    Date dateTime;         // when the measurement began
    int roomTime = 0;

    void HandleOnRoomChanged(RoomInformations* room);
    void ApplicationPause(bool& stopNextCallbacks) { lastRoom = nullptr; }

    static void Describe(TypeBuilder<RoomSessionHandler>& type);
    friend TypeAccess;
};
