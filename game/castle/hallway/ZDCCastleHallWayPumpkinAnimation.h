#pragma once
#include "game/castle/hallway/ZDCCastleHallWayChangeObjectAnimation.h"

/// The hallway's pumpkin, which turns into a pirate and back. Scenes and saves know it by a name of its own.
class ZDCCastleHallWayPumpkinAnimation : public ZDCCastleHallWayChangeObjectAnimation {
private:
    static void Describe(TypeBuilder<ZDCCastleHallWayPumpkinAnimation>& type);
    friend TypeAccess;
};
