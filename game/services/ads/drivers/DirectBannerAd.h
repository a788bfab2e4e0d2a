#pragma once
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/drivers/BannerAdDriver.h"

/// The direct network's banner.
class DirectBannerAd : public BannerAdDriver {
public:
    DirectBannerAd(std::shared_ptr<IAdNetwork> sdk, DirectBannerPosition position);

    Task<AdLoadState> RequestAsync(CancelToken token) override;

private:
    void Answered(const AdAnswer& answer) override;
};
