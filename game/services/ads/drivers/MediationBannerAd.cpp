#include "game/services/ads/drivers/MediationBannerAd.h"
#include <cmath>
#include <utility>
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/services/ads/networks/IAdNetwork.h"

/// In density-independent pixels. A size that is no preset counts as the smallest.
static int HeightOfBannerSize(const std::string& size) {
    if (size == "RECTANGLE") return 250;
    return size == "LARGE" || (size == "SMART" && Device::Current().screen.x >= 721) ? 90 : 50;
}

MediationBannerAd::MediationBannerAd(std::shared_ptr<IAdNetwork> sdk, std::string size, int position,
                                     MediationCustomBannerSize customSize, bool adaptive)
    : BannerAdDriver(std::move(sdk), "MediationBannerAd"), _bannerSize(std::move(size)), _bannerPosition(position),
      _customBannerSize(customSize), _adaptiveBanner(adaptive) {}

Task<AdLoadState> MediationBannerAd::RequestAsync(CancelToken token) {
    if (LoadState() != AdLoadState::Loading) {
        const std::string size = _customBannerSize.ShouldUseCustomSize ? GetBannerSize() : _bannerSize;
        sizeInPixels = AdSystemUtils::GetPixelsHeight(HeightOfBannerSize(size) + 2);
        network->Configure("banner.size", size);
        network->Switch("banner.adaptive", _adaptiveBanner);
        network->Configure("banner.position", _bannerPosition == int(BannerPosition::BOTTOM) ? "bottom" : "top");
    }
    return Request(token, "Banner already loading!");
}

std::string MediationBannerAd::GetBannerSize() const {
    const int percent = _customBannerSize.PercentageWidth;
    if (percent < 11 || percent > 100) {
        Log::Warning(typeName + " Custom Banner Size Percentage unacceptable,Trying to use Base Smart Size");
        return "BANNER";
    }
    const float screenWidth = std::floor(Device::Current().screen.x * 160 / AdSystemUtils::GetDPI());
    const float width = std::floor(static_cast<float>(percent) * screenWidth / 100);
    return std::isfinite(width) && width >= 728 ? "728x90" : "BANNER";
}

void MediationBannerAd::Answered(const AdAnswer& answer) {
    switch (answer.outcome) {
    case AdOutcome::Loaded:
        SetLoadState(AdLoadState::Loaded);
        if (std::exchange(_firstEntry, false) && !IsVisible()) HideUnlessShown();
        break;
    case AdOutcome::FailedToLoad:
        Log::Warning("Banner ad: failed to load.Description: " + answer.text + " Code:" + std::to_string(answer.code));
        [[fallthrough]];
    case AdOutcome::Empty:  // as shipped this is the usual answer, and no reason to warn
    case AdOutcome::FailedToShow: SetLoadState(AdLoadState::FailedToLoad); break;
    case AdOutcome::Impression: ReportImpression(answer); break;
    default: break;
    }
}

// The SDK may show its first banner unasked, right after it has reported the load.
Task<> MediationBannerAd::HideUnlessShown() {
    auto alive = shared_from_this();
    co_await Seconds(0.001f);
    if (!IsVisible()) network->Hide(kind);
}
