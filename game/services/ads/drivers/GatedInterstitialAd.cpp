#include "game/services/ads/drivers/GatedInterstitialAd.h"

GatedInterstitialAd::GatedInterstitialAd(std::shared_ptr<IAdNetwork> sdk, int placement,
                                         const GatedInterstitialAdsConfig& config)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "GatedInterstitialAd"), placementId(placement) {
    config.Apply(*network);
    network->Configure("interstitial.placement", std::to_string(placement));
}

Task<AdLoadState> GatedInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Interstitial already loading.", network->IsReady(kind));
}

Task<bool> GatedInterstitialAd::ShowAsync() { return Play(typeName + " Interstitial ad not yet ready!"); }

void GatedInterstitialAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: Become(AdLoadState::Loaded, "AdReady"); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "AdEmpty"); break;
    case AdOutcome::FailedToLoad: Become(AdLoadState::FailedToLoad, "AdFailedToLoad"); break;
    case AdOutcome::Shown: Note("AdShown"); break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::None);
        EndShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Ended: Log::Error("Value unhandled Ended"); break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClosed");
        EndShow(AdShowState::Shown);
        break;
    }
}
