#pragma once
#include "game/services/ads/drivers/BannerAdDriver.h"
#include "game/services/ads/units/IBannerAd.h"

/// The direct network's banner.
class DirectBannerAd : public BannerAdDriver {
public:
    DirectBannerAd(std::shared_ptr<IAdNetwork> sdk, int position);

    Task<AdLoadState> RequestAsync(CancelToken token) override;

private:
    void Answered(AdOutcome outcome) override;
};
