#include "game/services/ads/drivers/MediationBannerAd.h"
#include "engine/device/Device.h"

MediationBannerAd::MediationBannerAd(std::shared_ptr<IAdNetwork> sdk, const MediationAdsConfig& config)
    : BannerAdDriver(std::move(sdk), AdKind::Banner, "MediationBannerAd") {
    _bannerSize = config._bannerSizes;
    _customBannerSize = config._customBannerSize;
    network->Configure("banner.position", std::to_string(config._bannerPosition));
    network->Configure("banner.adaptive", config._shouldUseAdaptiveBanner ? "true" : "false");
}

Task<AdLoadState> MediationBannerAd::RequestAsync(CancelToken token) {
    if (LoadState() != AdLoadState::Loading) {
        auto [name, height] = GetBannerSize();
        sizeInPixels = int(std::nearbyint(Device::Current().dpi * float(height + 2) / 160));
        network->Configure("banner.size", name);
    }
    return Request(token, "Banner already loading!");
}

void MediationBannerAd::Answered(AdOutcome outcome) {
    switch (outcome) {
    case AdOutcome::Loaded:
        SetLoadState(AdLoadState::Loaded);
        if (std::exchange(_firstEntry, false) && !isVisible) network->Hide(kind);
        break;
    case AdOutcome::Empty: SetLoadState(AdLoadState::FailedToLoad); break;
    case AdOutcome::FailedToLoad:
        Log::Warning("Banner ad: failed to load.");
        SetLoadState(AdLoadState::FailedToLoad);
        break;
    default: break;
    }
}

std::pair<std::string, int> MediationBannerAd::GetBannerSize() const {
    const Device& device = Device::Current();
    if (!_customBannerSize.ShouldUseCustomSize) {
        if (_bannerSize == "RECTANGLE") return {_bannerSize, 250};
        const bool isTall = _bannerSize == "LARGE" || (_bannerSize == "SMART" && device.screen.x >= 721);
        return {_bannerSize, isTall ? 90 : 50};
    }
    const int percent = _customBannerSize.PercentageWidth;
    if (percent < 11 || percent > 100) {
        Log::Warning(typeName + " Custom Banner Size Percentage unacceptable,Trying to use Base Smart Size");
        return {"BANNER", 50};
    }
    const float width = std::floor(float(percent) * std::floor(device.screen.x * 160 / device.dpi) / 100);
    return {std::isfinite(width) && width >= 728 ? "728x90" : "BANNER", 50};
}
