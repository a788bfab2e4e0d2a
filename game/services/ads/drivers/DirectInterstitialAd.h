#pragma once
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IInterstitialAd.h"

/// The direct network's interstitial.
class DirectInterstitialAd : public FullScreenAdDriver<IInterstitialAd> {
public:
    Event<> AdOpened, AdClosed;

    explicit DirectInterstitialAd(std::shared_ptr<IAdNetwork> sdk);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;

private:
    void Answered(const AdAnswer& answer) override;
};
