#pragma once
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;

/// The marker on a map that hangs in the room "Map": on entering, it goes to the location we are in.
class ZDEMapBalloonController : public ZDBehaviour {
public:
    Ref<Transform> games;  // one child for each location

protected:
    void Start() override;

private:
    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<ZDEMapBalloonController>& type);
    friend TypeAccess;
};
