#pragma once
#include "game/services/ads/units/IAd.h"

/// A strip at the edge of the screen that stays while the game goes on.
class IBannerAd : public IAd {
public:
    Event<IBannerAd*, bool> VisibleStateChanged;  // raised by `Show` and `Hide`

    virtual bool Show() = 0;  // false, and a log line, when it is not ready or not enabled
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
    virtual int SizeInPixels() const = 0;  // its height; 0 when the network does not say
};
