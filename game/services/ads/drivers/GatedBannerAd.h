#pragma once
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/drivers/BannerAdDriver.h"
#include "game/services/ads/units/IPlacementId.h"

/// The gated network's banner.
class GatedBannerAd : public BannerAdDriver, public IPlacementId {
public:
    GatedBannerAd(std::shared_ptr<IAdNetwork> sdk, int placementId, const GatedBannerAdsConfig& config);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    int PlacementId() const override { return placement; }

private:
    void Answered(const AdAnswer& answer) override;
    void ReportNotReady() const override { Note("Banner ad not yet ready"); }
};
