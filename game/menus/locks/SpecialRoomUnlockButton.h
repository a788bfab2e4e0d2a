#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that stores nothing and stays: what the ad earns is bound to its event.
class SpecialRoomUnlockButton : public BaseUnlockAds {
    static void Describe(TypeBuilder<SpecialRoomUnlockButton>& type);
    friend TypeAccess;
};
