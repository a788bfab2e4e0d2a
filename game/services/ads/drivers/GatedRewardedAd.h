#pragma once
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IPlacementId.h"
#include "game/services/ads/units/IRewardedAd.h"

/// The gated network's film. It earns the reward when it ends before it is closed.
class GatedRewardedAd : public FullScreenAdDriver<IRewardedAd>, public IPlacementId {
public:
    bool CanBeDisplayed() const override { return IAd::CanBeDisplayed() && _showState == AdShowState::Waiting; }

    GatedRewardedAd(std::shared_ptr<IAdNetwork> sdk, int placementId, const GatedRewardedAdsConfig& config);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;
    int PlacementId() const override { return placement; }

private:
    void Answered(const AdAnswer& answer) override;
};
