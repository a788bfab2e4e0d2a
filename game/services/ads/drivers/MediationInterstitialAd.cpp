#include "game/services/ads/drivers/MediationInterstitialAd.h"

MediationInterstitialAd::MediationInterstitialAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "MediationInterstitialAd") {}

Task<AdLoadState> MediationInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, "Interstitial already loading!", network->IsReady(kind));
}

Task<bool> MediationInterstitialAd::ShowAsync() { return Play("Interstitial ad not yet ready!"); }

void MediationInterstitialAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: SetLoadState(AdLoadState::Loaded); break;
    case AdOutcome::Empty:
    case AdOutcome::FailedToLoad: SetLoadState(AdLoadState::FailedToLoad); break;
    case AdOutcome::Shown: EndShow(AdShowState::Showing); break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::FailedToLoad);
        EndShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Closed:
        Log::Info("Interstitial ad: closed");
        network->Load(kind);
        EndShow(AdShowState::Shown);
        break;
    default: break;
    }
}
