#pragma once
#include "game/services/ads/drivers/AdSystemUtils.h"
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IInterstitialAd.h"

/// The mediation network's interstitial. It asks for the next one as soon as one is closed.
class MediationInterstitialAd : public FullScreenAdDriver<IInterstitialAd>, public MediationImpressions {
public:
    explicit MediationInterstitialAd(std::shared_ptr<IAdNetwork> sdk);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;

private:
    void Answered(const AdAnswer& answer) override;
};
