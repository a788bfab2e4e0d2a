#pragma once
#include "game/services/ads/units/IAd.h"

/// A full-screen ad between two moments of play.
class IInterstitialAd : public IAd {
public:
    /// Ends when the ad is gone. False when it was not ready or the network failed to show it.
    virtual Task<bool> ShowAsync() = 0;
};
