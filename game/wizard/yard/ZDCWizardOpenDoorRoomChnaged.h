#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEClickObjectAnimation;
struct RoomInformations;

/// Stands beside the frame animation of a door. It hears of every change of room and leaves the door as it is.
class ZDCWizardOpenDoorRoomChnaged : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDEClickObjectAnimation> coa;

    void HandleRoomChanged(RoomInformations*) {}

    static void Describe(TypeBuilder<ZDCWizardOpenDoorRoomChnaged>& type);
    friend TypeAccess;
};
