#include "game/services/ads/drivers/GatedRewardedAd.h"

GatedRewardedAd::GatedRewardedAd(std::shared_ptr<IAdNetwork> sdk, int placement, const GatedRewardedAdsConfig& config)
    : FullScreenAdDriver(std::move(sdk), AdKind::Rewarded, "GatedRewardedAd"), placementId(placement) {
    config.Apply(*network);
    network->Configure("rewarded.placement", std::to_string(placement));
}

Task<AdLoadState> GatedRewardedAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Rewarded already loading!");
}

Task<bool> GatedRewardedAd::ShowAsync() { return Play(typeName + " Rewarded ad not yet ready!"); }

void GatedRewardedAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: Become(AdLoadState::Loaded, "AdReady"); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "AdEmpty"); break;
    case AdOutcome::FailedToLoad: Become(AdLoadState::FailedToLoad, "AdFailedToLoad"); break;
    case AdOutcome::Shown:
        Note("AdShown");
        EndShow(AdShowState::Showing);
        break;
    case AdOutcome::FailedToShow:
        Become(AdLoadState::None, "Failed to show");
        EndShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Ended:
        Become(AdLoadState::None, "AdEnded");
        EndShow(AdShowState::Shown);
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClosed");
        EndShow(AdShowState::Closed);
        break;
    }
}
