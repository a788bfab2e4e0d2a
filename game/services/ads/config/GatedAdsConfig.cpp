#include "game/services/ads/config/GatedAdsConfig.h"
#include <array>
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/networks/IAdNetwork.h"

void GatedInterstitialAdsConfig::Apply(IAdNetwork& network) const {
    network.Configure("interstitial.enableBackButton", _enableBackButton ? "true" : "false");
    network.Configure("interstitial.parentalGate", _parentalGate ? "true" : "false");
}

void GatedInterstitialAdsConfig::Describe(TypeBuilder<GatedInterstitialAdsConfig>& type) {
    type.Name("Game", "GatedInterstitialAdsConfig");
    type.Field("placement", &GatedInterstitialAdsConfig::placement);
    type.Field("_enableBackButton", &GatedInterstitialAdsConfig::_enableBackButton);
    type.Field("_parentalGate", &GatedInterstitialAdsConfig::_parentalGate);
}
template struct Registered<GatedInterstitialAdsConfig>;

void GatedRewardedAdsConfig::Apply(IAdNetwork& network) const {
    network.Configure("rewarded.enableBackButton", _enableBackButton ? "true" : "false");
    network.Configure("rewarded.enableCloseButton", _enableCloseButton ? "true" : "false");
    network.Configure("rewarded.enableCloseAtEnd", _enableCloseAtEnd ? "true" : "false");
    network.Configure("rewarded.parentalGate", _parentalGate ? "true" : "false");
    network.Configure("rewarded.enableCloseButtonNoDelay", _enableCloseButtonNoDelay ? "true" : "false");
}

void GatedRewardedAdsConfig::Describe(TypeBuilder<GatedRewardedAdsConfig>& type) {
    type.Name("Game", "GatedRewardedAdsConfig");
    type.Field("placement", &GatedRewardedAdsConfig::placement);
    type.Field("_enableBackButton", &GatedRewardedAdsConfig::_enableBackButton);
    type.Field("_enableCloseButton", &GatedRewardedAdsConfig::_enableCloseButton);
    type.Field("_enableCloseAtEnd", &GatedRewardedAdsConfig::_enableCloseAtEnd);
    type.Field("_parentalGate", &GatedRewardedAdsConfig::_parentalGate);
    type.Field("_enableCloseButtonNoDelay", &GatedRewardedAdsConfig::_enableCloseButtonNoDelay);
}
template struct Registered<GatedRewardedAdsConfig>;

void GatedBannerAdsConfig::Apply(IAdNetwork& network) const {
    network.Configure("banner.parentalGate", _parentalGate ? "true" : "false");
    network.Configure("banner.position", _position == 0 ? "top" : "bottom");
    constexpr std::array sizes{"300x50", "320x50", "728x90", "300x250"};
    network.Configure("banner.size", sizes.at(size_t(_size)));
}

void GatedBannerAdsConfig::Describe(TypeBuilder<GatedBannerAdsConfig>& type) {
    type.Name("Game", "GatedBannerAdsConfig");
    type.Field("placement", &GatedBannerAdsConfig::placement);
    type.Field("_position", &GatedBannerAdsConfig::_position);
    type.Field("_size", &GatedBannerAdsConfig::_size);
    type.Field("_parentalGate", &GatedBannerAdsConfig::_parentalGate);
}
template struct Registered<GatedBannerAdsConfig>;

void GatedAdsConfig::Describe(TypeBuilder<GatedAdsConfig>& type) {
    type.Name("Game", "GatedAdsConfig");
    type.Base<Asset>();
    type.Field("_enableBanner", &GatedAdsConfig::_enableBanner);
    type.Field("_enableInterstitial", &GatedAdsConfig::_enableInterstitial);
    type.Field("_enableRewarded", &GatedAdsConfig::_enableRewarded);
    type.Field("_bannerConfig", &GatedAdsConfig::_bannerConfig);
    type.Field("_interstitialConfig", &GatedAdsConfig::_interstitialConfig);
    type.Field("_rewardedConfig", &GatedAdsConfig::_rewardedConfig);
}
template struct Registered<GatedAdsConfig>;
