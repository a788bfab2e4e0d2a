#include "game/services/ads/config/GatedAdsConfigExtensions.h"
#include <array>
#include <stdexcept>
#include "engine/device/Device.h"
#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "game/services/ads/networks/IAdNetwork.h"

namespace {
void ApplyTestMode(IAdNetwork& sdk, const std::string& kind) {
    sdk.Switch(kind + ".testMode", GatedAdSystemInstaller::IsDebugBuild);
}

void ApplyBackButtonBehaviour(IAdNetwork& sdk, const std::string& kind, bool isEnabled) {
    sdk.Switch(kind + ".backButton", isEnabled);
}

void ApplyPosition(IAdNetwork& sdk, int position) {
    sdk.Configure("banner.position", position == 0 ? "top" : "bottom");
}

void ApplySize(IAdNetwork& sdk, GatedBannerSize size) {
    constexpr std::array sizes{"300x50", "320x50", "728x90", "300x250"};
    const auto index = static_cast<size_t>(size);
    sdk.Configure("banner.size", sizes[index < sizes.size() ? index : 0]);
    if (index >= sizes.size()) throw std::out_of_range("There is no gated banner size " + std::to_string(int(size)));
}

void ApplyOrientation(IAdNetwork& sdk) {
    const Vec2 screen = Device::Current().screen;
    if (screen.x <= 0 || screen.y <= 0) throw std::out_of_range("The screen's orientation is unknown");
    sdk.Configure("interstitial.orientation", screen.x < screen.y ? "portrait" : "landscape");
}

void ApplyCloseButtonAvailability(IAdNetwork& sdk, bool isEnabled) {
    sdk.Configure("rewarded.closeButton", isEnabled ? "withWarning" : "false");
}

void ApplyCloseAtEndBehaviour(IAdNetwork& sdk, bool isEnabled) { sdk.Switch("rewarded.closeAtEnd", isEnabled); }

void ApplyCloseButtonNoDelay(IAdNetwork& sdk, bool isEnabled) {
    if (isEnabled) sdk.Switch("rewarded.closeButtonNoDelay", true);
}
}

void GatedBannerAdsConfigExtension::Apply(const GatedBannerAdsConfig& config, IAdNetwork& sdk) {
    ApplyTestMode(sdk, "banner");
    ApplyPosition(sdk, config.Position());
    ApplySize(sdk, config.Size());
}

void GatedInterstitialAdsConfigExtension::Apply(const GatedInterstitialAdsConfig& config, IAdNetwork& sdk) {
    ApplyTestMode(sdk, "interstitial");
    ApplyBackButtonBehaviour(sdk, "interstitial", config.EnableBackButton());
    ApplyOrientation(sdk);
}

void GatedRewardedAdsConfigExtension::Apply(const GatedRewardedAdsConfig& config, IAdNetwork& sdk) {
    ApplyTestMode(sdk, "rewarded");
    ApplyBackButtonBehaviour(sdk, "rewarded", config.EnableBackButton());
    ApplyCloseButtonAvailability(sdk, config.EnableCloseButton());
    ApplyCloseAtEndBehaviour(sdk, config.EnableCloseAtEnd());
    ApplyCloseButtonNoDelay(sdk, config.EnableCloseButtonNoDelay());
}
