#pragma once
#include "game/services/ads/drivers/FullScreenAdDriver.h"
#include "game/services/ads/units/IRewardedAd.h"

/// The direct network's film. A show ends with the reward, when the film may still be on the screen.
class DirectRewardedAd : public FullScreenAdDriver<IRewardedAd> {
public:
    Event<> AdOpened, AdClosed, FailedToShow, Rewarded;

    explicit DirectRewardedAd(std::shared_ptr<IAdNetwork> sdk);

    Task<AdLoadState> RequestAsync(CancelToken token) override;
    Task<bool> ShowAsync() override;

private:
    void Answered(const AdAnswer& answer) override;
};
