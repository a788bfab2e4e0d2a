#pragma once
#include "game/services/ads/units/IAd.h"

/// A full-screen ad that the player asks for, to get something in return.
class IRewardedAd : public IAd {
public:
    /// Ends when the ad is gone. True only when the reward was earned.
    virtual Task<bool> ShowAsync() = 0;
};
