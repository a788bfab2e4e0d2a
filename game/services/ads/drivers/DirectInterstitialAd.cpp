#include "game/services/ads/drivers/DirectInterstitialAd.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/networks/IAdNetwork.h"

DirectInterstitialAd::DirectInterstitialAd(std::shared_ptr<IAdNetwork> sdk)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "DirectInterstitialAd") {
    network->Switch("interstitial.autoShow", false);
}

Task<AdLoadState> DirectInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Interstitial already loading!", network->IsReady(kind),
                   typeName + " Interstitial ad state ");
}

Task<bool> DirectInterstitialAd::ShowAsync() { return Play(typeName + " Interstitial ad not yet ready!"); }

void DirectInterstitialAd::Answered(const AdAnswer& answer) {
    const std::string words = " (" + answer.text + ")";
    switch (answer.outcome) {
    case AdOutcome::Loaded: Become(AdLoadState::Loaded, "AdReady" + words); break;
    case AdOutcome::Empty: Become(AdLoadState::FailedToLoad, "AdNoOffer" + words); break;
    case AdOutcome::FailedToLoad:
    case AdOutcome::FailedToShow:
        Become(AdLoadState::FailedToLoad, "AdLoadFail" + words);
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Shown:
        Note("AdOpen" + words);
        AdOpened.Raise();
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClose" + words);
        AdvanceShow(AdShowState::Shown);
        Load();
        AdClosed.Raise();
        break;
    default: break;
    }
}
