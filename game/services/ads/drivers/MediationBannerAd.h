#pragma once
#include "game/services/ads/drivers/BannerAdDriver.h"
#include "game/services/ads/units/IBannerAd.h"
#include <cmath>
#include <utility>
#include "game/services/ads/config/MediationAdsConfig.h"

/// The mediation network's banner, the only one that knows its height.
class MediationBannerAd : public BannerAdDriver {
public:
    MediationBannerAd(std::shared_ptr<IAdNetwork> sdk, const MediationAdsConfig& config);

    Task<AdLoadState> RequestAsync(CancelToken token) override;

private:
    bool _firstEntry = true;
    std::string _bannerSize;
    MediationCustomBannerSize _customBannerSize;

    std::pair<std::string, int> GetBannerSize() const;  // its name, and its height in density-independent pixels
    void Answered(AdOutcome outcome) override;
};
