#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

struct RoomInformations;

/// Asks for a rating once the player has stayed ten seconds in a room; never on the first run and at most
/// once a day.
class ZDReview : public Component {
public:
    bool DayVerification();
    bool NewDay();
    void HandleRoomChanged(RoomInformations* room);
    Routine ShowReview();
    void Show();

protected:
    void Start() override;
    void OnFocus(bool focused) override;

private:
    static void Describe(TypeBuilder<ZDReview>& type);
    friend TypeAccess;
};
