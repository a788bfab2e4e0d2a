#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a pet's clothing for good.
class UnlockPetCloth : public BaseUnlockAds {
protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockPetCloth>& type);
    friend TypeAccess;
};
