#include "game/services/ads/drivers/MediationInterstitialAd.h"

MediationInterstitialAd::MediationInterstitialAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "MediationInterstitialAd") {}

Task<AdLoadState> MediationInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, "Interstitial already loading!", network->IsReady(kind), "Interstitial ad state ");
}

Task<bool> MediationInterstitialAd::ShowAsync() { return Play("Interstitial ad not yet ready!"); }

void MediationInterstitialAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded: SetLoadState(AdLoadState::Loaded); break;
    case AdOutcome::Empty:
    case AdOutcome::FailedToLoad: SetLoadState(AdLoadState::FailedToLoad); break;
    case AdOutcome::Shown: AdvanceShow(AdShowState::Showing); break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::FailedToLoad);
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Closed:
        Log::Info("Interstitial ad: closed");
        Load();
        AdvanceShow(AdShowState::Shown);
        break;
    case AdOutcome::Impression: ReportImpression(answer); break;
    default: break;
    }
}
