#include "game/services/ads/config/GatedAdsConfig.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/config/AdKeyConfig.h"
#include "game/services/ads/config/LoadAdsConfig.h"

Task<Ref<GatedAdsConfig>> GatedAdsConfig::LoadAsync() { return LoadAdsConfig<GatedAdsConfig>(); }

static void Describe(TypeBuilder<GatedBannerSize>& type) {
    using enum GatedBannerSize;
    type.Name("Game", "GatedBannerSize");
    type.Choice("Size300X50", Size300X50);
    type.Choice("Size320X50", Size320X50);
    type.Choice("Size728X90", Size728X90);
    type.Choice("Size300X250", Size300X250);
}
template struct Registered<GatedBannerSize>;

void GatedBannerAdsConfig::Describe(TypeBuilder<GatedBannerAdsConfig>& type) {
    type.Name("Game", "GatedBannerAdsConfig");
    type.Field("_position", &GatedBannerAdsConfig::_position);
    type.Field("_size", &GatedBannerAdsConfig::_size);
    type.Field("_parentalGate", &GatedBannerAdsConfig::_parentalGate);
}
template struct Registered<GatedBannerAdsConfig>;

void GatedInterstitialAdsConfig::Describe(TypeBuilder<GatedInterstitialAdsConfig>& type) {
    type.Name("Game", "GatedInterstitialAdsConfig");
    type.Field("_enableBackButton", &GatedInterstitialAdsConfig::_enableBackButton);
    type.Field("_parentalGate", &GatedInterstitialAdsConfig::_parentalGate);
}
template struct Registered<GatedInterstitialAdsConfig>;

void GatedRewardedAdsConfig::Describe(TypeBuilder<GatedRewardedAdsConfig>& type) {
    type.Name("Game", "GatedRewardedAdsConfig");
    type.Field("_enableBackButton", &GatedRewardedAdsConfig::_enableBackButton);
    type.Field("_enableCloseButton", &GatedRewardedAdsConfig::_enableCloseButton);
    type.Field("_enableCloseAtEnd", &GatedRewardedAdsConfig::_enableCloseAtEnd);
    type.Field("_parentalGate", &GatedRewardedAdsConfig::_parentalGate);
    type.Field("_enableCloseButtonNoDelay", &GatedRewardedAdsConfig::_enableCloseButtonNoDelay);
}
template struct Registered<GatedRewardedAdsConfig>;

void GatedAdsConfig::Describe(TypeBuilder<GatedAdsConfig>& type) {
    type.Name("Game", "GatedAdsConfig");
    type.Base<Asset>();
    type.Field("_enableBanner", &GatedAdsConfig::_enableBanner);
    type.Field("_enableInterstitial", &GatedAdsConfig::_enableInterstitial);
    type.Field("_enableRewarded", &GatedAdsConfig::_enableRewarded);
    type.Field("_bannerConfig", &GatedAdsConfig::_bannerConfig);
    type.Field("_interstitialConfig", &GatedAdsConfig::_interstitialConfig);
    type.Field("_rewardedConfig", &GatedAdsConfig::_rewardedConfig);
    type.Field("_keyConfig", &GatedAdsConfig::_keyConfig);
}
template struct Registered<GatedAdsConfig>;
