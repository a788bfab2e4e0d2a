#include "game/services/ads/drivers/DirectInterstitialAd.h"

DirectInterstitialAd::DirectInterstitialAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "DirectInterstitialAd") {}

Task<AdLoadState> DirectInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Interstitial already loading!", network->IsReady(kind));
}

Task<bool> DirectInterstitialAd::ShowAsync() { return Play(typeName + " Interstitial ad not yet ready!"); }

void DirectInterstitialAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: Become(AdLoadState::Loaded, "AdReady"); break;
    case AdOutcome::Empty: Become(AdLoadState::FailedToLoad, "AdNoOffer"); break;
    case AdOutcome::FailedToLoad:
        Become(AdLoadState::FailedToLoad, "AdLoadFail");
        EndShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::FailedToLoad);
        EndShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Shown:
        Note("AdOpen");
        AdOpened.Raise();
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClose");
        AdClosed.Raise();
        EndShow(AdShowState::Shown);
        network->Load(kind);
        break;
    default: break;
    }
}
