#include "game/services/ads/drivers/GatedBannerAd.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/config/GatedAdsConfigExtensions.h"
#include "game/services/ads/networks/IAdNetwork.h"

GatedBannerAd::GatedBannerAd(std::shared_ptr<IAdNetwork> sdk, int placementId, const GatedBannerAdsConfig& config)
    : BannerAdDriver(std::move(sdk), "GatedBannerAd", placementId) {
    if (config.ParentalGate()) network->Switch("banner.parentalGate", true);
    network->Configure("banner.configuration", "production");
    GatedBannerAdsConfigExtension::Apply(config, *network);
}

Task<AdLoadState> GatedBannerAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Banner already loading!");
}

void GatedBannerAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded: LoadedHidden(); break;
    case AdOutcome::Shown:
        Note("AdShown");
        AdOpened.Raise();
        break;
    case AdOutcome::FailedToShow: SetLoadState(AdLoadState::None); break;
    default: TakeGatedAnswer(answer.outcome);
    }
}
