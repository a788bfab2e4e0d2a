#pragma once
#include "game/menus/locks/BaseUnlockAds.h"

/// An ad lock that opens for a day. While there is no ad to watch, its balloon is free.
class UnlockBalloonAds : public BaseUnlockAds {
public:
    bool ShouldBeUnlocked() const override { return BaseUnlockAds::ShouldBeUnlocked() || !CanInteract(); }

protected:
    void RewardedAdShowedSuccessfully() override;
    void RefreshInteractState() override;

private:
    static void Describe(TypeBuilder<UnlockBalloonAds>& type);
    friend TypeAccess;
};
