#include "game/services/ads/config/MediationAdsConfig.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/services/ads/networks/IAdNetwork.h"

void MediatedNetwork::Integrate(IAdNetwork& network, bool childDirected) const {
    for (const MediationNetworkFlag& flag : _flags) {
        std::string value = flag.Value;
        if (value.empty()) value = childDirected ? "true" : "false";
        Log::Info("MediationNetwork - " + flag.Key + " - " + value);
        network.Configure(flag.Key, value);
    }
}

const std::string& MediationAdsConfig::Key() const {
    return Device::Current().platform == "iOS" ? _iosKey : _androidKey;
}

void MediationCustomBannerSize::Describe(TypeBuilder<MediationCustomBannerSize>& type) {
    type.Name("Game", "MediationCustomBannerSize");
    type.Field("ShouldUseCustomSize", &MediationCustomBannerSize::ShouldUseCustomSize);
    type.Field("PercentageWidth", &MediationCustomBannerSize::PercentageWidth);
}
template struct Registered<MediationCustomBannerSize>;

void MediationNetworkFlag::Describe(TypeBuilder<MediationNetworkFlag>& type) {
    type.Name("Game", "MediationNetworkFlag");
    type.Field("Key", &MediationNetworkFlag::Key);
    type.Field("Value", &MediationNetworkFlag::Value);
}
template struct Registered<MediationNetworkFlag>;

void MediatedNetwork::Describe(TypeBuilder<MediatedNetwork>& type) {
    type.Name("Game", "MediatedNetwork");
    type.Field("_name", &MediatedNetwork::_name);
    type.Field("_flags", &MediatedNetwork::_flags);
}
template struct Registered<MediatedNetwork>;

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
