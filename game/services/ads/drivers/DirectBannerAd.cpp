#include "game/services/ads/drivers/DirectBannerAd.h"

DirectBannerAd::DirectBannerAd(std::shared_ptr<IAdNetwork> sdk, int position)
    : BannerAdDriver(std::move(sdk), AdKind::Banner, "DirectBannerAd") {
    network->Configure("banner.position", std::to_string(position));
}

Task<AdLoadState> DirectBannerAd::RequestAsync(CancelToken token) { return Request(token, "Banner already loading!"); }

void DirectBannerAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded: LoadedHidden(); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "NoOffer"); break;
    case AdOutcome::FailedToLoad: Become(AdLoadState::FailedToLoad, "AdError"); break;
    case AdOutcome::FailedToShow: Become(AdLoadState::None, "ContentLoadFail"); break;
    default: break;
    }
}
