#include "game/services/ads/drivers/GatedInterstitialAd.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/config/GatedAdsConfigExtensions.h"
#include "game/services/ads/networks/IAdNetwork.h"

GatedInterstitialAd::GatedInterstitialAd(std::shared_ptr<IAdNetwork> sdk, int placementId,
                                         const GatedInterstitialAdsConfig& config)
    : FullScreenAdDriver(std::move(sdk), AdKind::Interstitial, "GatedInterstitialAd", placementId) {
    network->Configure("interstitial.configuration", "production");
    if (config.ParentalGate()) network->Switch("interstitial.parentalGate", true);
    GatedInterstitialAdsConfigExtension::Apply(config, *network);
    network->Switch("interstitial.applySettings", true);
}

Task<AdLoadState> GatedInterstitialAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Interstitial already loading.", network->IsReady(kind));
}

Task<bool> GatedInterstitialAd::ShowAsync() { return Play(typeName + " Interstitial ad not yet ready!"); }

void GatedInterstitialAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Shown: Note("AdShown"); break;
    case AdOutcome::FailedToShow:
        SetLoadState(AdLoadState::None);
        AdvanceShow(AdShowState::FailedToShow);
        break;
    case AdOutcome::Closed:
        Become(AdLoadState::None, "AdClosed");
        AdvanceShow(AdShowState::Shown);
        break;
    default: TakeGatedAnswer(answer.outcome);
    }
}
