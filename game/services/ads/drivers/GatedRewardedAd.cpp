#include "game/services/ads/drivers/GatedRewardedAd.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/config/GatedAdsConfigExtensions.h"
#include "game/services/ads/networks/IAdNetwork.h"

GatedRewardedAd::GatedRewardedAd(std::shared_ptr<IAdNetwork> sdk, int placementId, const GatedRewardedAdsConfig& config)
    : FullScreenAdDriver(std::move(sdk), AdKind::Rewarded, "GatedRewardedAd", placementId) {
    network->Configure("rewarded.configuration", "production");
    if (config.ParentalGate()) network->Switch("rewarded.parentalGate", true);
    GatedRewardedAdsConfigExtension::Apply(config, *network);
    network->Switch("rewarded.applySettings", true);
}

Task<AdLoadState> GatedRewardedAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Rewarded already loading!");
}

Task<bool> GatedRewardedAd::ShowAsync() { return Play(typeName + " Rewarded ad not yet ready!"); }

void GatedRewardedAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Shown:
        Note("AdShown");
        AdvanceShow(AdShowState::Showing);
        break;
    case AdOutcome::FailedToShow:
        Become(AdLoadState::None, "Failed to show");
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Ended:
        Become(AdLoadState::None, "AdEnded");
        AdvanceShow(AdShowState::Shown);
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClosed");
        AdvanceShow(AdShowState::Closed);
        break;
    default: TakeGatedAnswer(answer.outcome);
    }
}
