#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a pet for good.
class UnlockPetAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockPetAds>& type);
    friend TypeAccess;
};
