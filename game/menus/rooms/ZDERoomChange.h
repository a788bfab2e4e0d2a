#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/world/RoomInformations.h"

/// Shrinks its object to nothing while one of the listed rooms is shown, and before any room is.
class ZDERoomChange : public ZDBehaviour {
public:
    std::vector<RoomInformations> ignoredRooms;
    bool onlyInListedRooms = false;  // the other way round

protected:
    void Wake() override;
    void Start() override;

private:
    Routine YWaitForRoom();
    void DisableIfBad(RoomInformations* room);

    static void Describe(TypeBuilder<ZDERoomChange>& type);
    friend TypeAccess;
};
