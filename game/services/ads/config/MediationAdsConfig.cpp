#include "game/services/ads/config/MediationAdsConfig.h"
#include <array>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/services/ads/config/LoadAdsConfig.h"

const char* NameOf(BannerSizes size) {
    return std::array{"BANNER", "LARGE", "RECTANGLE", "SMART"}.at(static_cast<size_t>(size));
}

Task<Ref<MediationAdsConfig>> MediationAdsConfig::LoadAsync() { return LoadAdsConfig<MediationAdsConfig>(); }

const std::string& MediationAdsConfig::Key() const {
    return Device::Current().platform == "iOS" ? _iosKey : _androidKey;
}

static void Describe(TypeBuilder<BannerSizes>& type) {
    using enum BannerSizes;
    type.Name("Game", "BannerSizes");
    for (BannerSizes size : {BANNER, LARGE, RECTANGLE, SMART}) type.Choice(NameOf(size), size);
}
template struct Registered<BannerSizes>;

void MediationCustomBannerSize::Describe(TypeBuilder<MediationCustomBannerSize>& type) {
    type.Name("Game", "MediationCustomBannerSize");
    type.Field("ShouldUseCustomSize", &MediationCustomBannerSize::ShouldUseCustomSize);
    type.Field("PercentageWidth", &MediationCustomBannerSize::PercentageWidth);
}
template struct Registered<MediationCustomBannerSize>;

void MediationAdsConfig::Describe(TypeBuilder<MediationAdsConfig>& type) {
    type.Name("Game", "MediationAdsConfig");
    type.Base<Asset>();
    type.Field("_isChildDirected", &MediationAdsConfig::_isChildDirected);
    type.Field("_enableBanner", &MediationAdsConfig::_enableBanner);
    type.Field("_enableInterstitial", &MediationAdsConfig::_enableInterstitial);
    type.Field("_enableRewarded", &MediationAdsConfig::_enableRewarded);
    type.Field("_customBannerSize", &MediationAdsConfig::_customBannerSize);
    type.Field("_bannerSizes", &MediationAdsConfig::_bannerSizes);
    type.Field("_bannerPosition", &MediationAdsConfig::_bannerPosition);
    type.Field("_shouldUseAdaptiveBanner", &MediationAdsConfig::_shouldUseAdaptiveBanner);
    type.Field("_androidKey", &MediationAdsConfig::_androidKey);
    type.Field("_iosKey", &MediationAdsConfig::_iosKey);
    type.Field("_amazonKey", &MediationAdsConfig::_amazonKey);
    type.Field("_mediationNetworks", &MediationAdsConfig::_mediationNetworks);
}
template struct Registered<MediationAdsConfig>;
