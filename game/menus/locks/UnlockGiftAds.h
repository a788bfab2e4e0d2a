#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens until the next look for expired unlocks, ten seconds at most.
class UnlockGiftAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void RewardedAdFailedToShow() override;

private:
    static void Describe(TypeBuilder<UnlockGiftAds>& type);
    friend TypeAccess;
};
