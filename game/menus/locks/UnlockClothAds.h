#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a piece of clothing for good. Locked again, it only shows its button.
class UnlockClothAds : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;
    void Lock() override;

private:
    static void Describe(TypeBuilder<UnlockClothAds>& type);
    friend TypeAccess;
};
