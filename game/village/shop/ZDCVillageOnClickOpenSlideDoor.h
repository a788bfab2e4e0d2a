#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDCVillageSlidingDoor;
class ZDRoomNavigator;

/// On a room arrow: a sliding door opens while the camera goes through it.
class ZDCVillageOnClickOpenSlideDoor : public ZDBehaviour {
public:
    Ref<ZDCVillageSlidingDoor> slideDoor;

protected:
    void Start() override;

private:
    Ref<ZDRoomNavigator> roomNavigator;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageOnClickOpenSlideDoor>& type);
    friend TypeAccess;
};
