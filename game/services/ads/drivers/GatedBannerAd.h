#pragma once
#include "game/services/ads/drivers/BannerAdDriver.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IPlacementId.h"
#include "game/services/ads/config/GatedAdsConfig.h"

/// The gated network's banner.
class GatedBannerAd : public BannerAdDriver, public IPlacementId {
public:
    GatedBannerAd(std::shared_ptr<IAdNetwork> sdk, int placement, const GatedBannerAdsConfig& config);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    int PlacementId() const override { return placementId; }

private:
    int placementId;

    void Answered(AdOutcome outcome) override;
};
