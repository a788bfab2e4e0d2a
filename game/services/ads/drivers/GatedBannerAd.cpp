#include "game/services/ads/drivers/GatedBannerAd.h"

GatedBannerAd::GatedBannerAd(std::shared_ptr<IAdNetwork> sdk, int placement, const GatedBannerAdsConfig& config)
    : BannerAdDriver(std::move(sdk), AdKind::Banner, "GatedBannerAd"), placementId(placement) {
    config.Apply(*network);
    network->Configure("banner.placement", std::to_string(placement));
}

Task<AdLoadState> GatedBannerAd::RequestAsync(CancelToken token) {
    return Request(token, typeName + " Banner already loading!");
}

void GatedBannerAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: LoadedHidden(); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "AdEmpty"); break;
    case AdOutcome::FailedToLoad: Become(AdLoadState::FailedToLoad, "AdFailedToLoad"); break;
    case AdOutcome::Shown: Note("AdShown"); break;
    case AdOutcome::FailedToShow: SetLoadState(AdLoadState::None); break;
    default: break;
    }
}
