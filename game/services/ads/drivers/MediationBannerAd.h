#pragma once
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/ads/drivers/AdSystemUtils.h"
#include "game/services/ads/drivers/BannerAdDriver.h"

/// The mediation network's banner, the only one that knows its height.
class MediationBannerAd : public BannerAdDriver, public MediationImpressions {
public:
    /// `size` is the name of one of the SDK's presets; `position` is 1 for the top and 2 for the bottom.
    MediationBannerAd(std::shared_ptr<IAdNetwork> sdk, std::string size, int position,
                      MediationCustomBannerSize customSize, bool adaptive);

    Task<AdLoadState> RequestAsync(CancelToken token) override;

private:
    bool _firstEntry = true;
    std::string _bannerSize;
    int _bannerPosition;
    MediationCustomBannerSize _customBannerSize;
    bool _adaptiveBanner;

    std::string GetBannerSize() const;  // by the custom rule
    void Answered(const AdAnswer& answer) override;
    Task<> HideUnlessShown();
};
