#pragma once
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IPlacementId.h"

/// The gated network's interstitial.
class GatedInterstitialAd : public FullScreenAdDriver<IInterstitialAd>, public IPlacementId {
public:
    GatedInterstitialAd(std::shared_ptr<IAdNetwork> sdk, int placementId, const GatedInterstitialAdsConfig& config);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;
    int PlacementId() const override { return placement; }

private:
    void Answered(const AdAnswer& answer) override;
};
