#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens a doll for a day.
class UnlockCharacterAds : public BaseUnlockAds {
public:
    Event<> OnCharacterAdsWatched;

protected:
    void RewardedAdShowedSuccessfully() override;

private:
    static void Describe(TypeBuilder<UnlockCharacterAds>& type);
    friend TypeAccess;
};
