#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a sweeping robot for a second, and then until the next look for expired unlocks.
class UnlockRoombaAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void RewardedAdFailedToShow() override;

private:
    static void Describe(TypeBuilder<UnlockRoombaAds>& type);
    friend TypeAccess;
};
