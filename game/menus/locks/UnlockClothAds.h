#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a piece of clothing for good.
class UnlockClothAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockClothAds>& type);
    friend TypeAccess;
};
