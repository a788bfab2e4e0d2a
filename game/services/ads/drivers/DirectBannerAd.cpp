#include "game/services/ads/drivers/DirectBannerAd.h"
#include <array>
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/networks/IAdNetwork.h"

DirectBannerAd::DirectBannerAd(std::shared_ptr<IAdNetwork> sdk, DirectBannerPosition position)
    : BannerAdDriver(std::move(sdk), "DirectBannerAd") {
    constexpr std::array places{"top",     "bottom",   "topCenter",  "bottomCenter",
                                "topLeft", "topRight", "bottomLeft", "bottomRight"};
    network->Configure("banner.position", places.at(static_cast<size_t>(position)));
    network->Switch("banner.autoShow", false);
}

Task<AdLoadState> DirectBannerAd::RequestAsync(CancelToken token) { return Request(token, "Banner already loading!"); }

void DirectBannerAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded: LoadedHidden(); break;
    case AdOutcome::Empty: Become(AdLoadState::None, "NoOffer"); break;
    case AdOutcome::FailedToLoad: Become(AdLoadState::FailedToLoad, "AdError"); break;
    case AdOutcome::FailedToShow: Become(AdLoadState::None, "ContentLoadFail"); break;
    default: break;
    }
}
