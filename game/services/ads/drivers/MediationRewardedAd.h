#pragma once
#include "game/services/ads/drivers/AdSystemUtils.h"
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IRewardedAd.h"

/// The mediation network's film. The network loads films by itself, and may report a reward after the close.
class MediationRewardedAd : public FullScreenAdDriver<IRewardedAd>, public MediationImpressions {
public:
    explicit MediationRewardedAd(std::shared_ptr<IAdNetwork> sdk);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;

private:
    bool _success = false;
    bool isAwaitingReward = false;

    void Answered(const AdAnswer& answer) override;
};
