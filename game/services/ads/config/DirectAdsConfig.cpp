#include "game/services/ads/config/DirectAdsConfig.h"
#include "engine/core/TypeBuilder.h"

void DirectAdsConfig::Describe(TypeBuilder<DirectAdsConfig>& type) {
    type.Name("Game", "DirectAdsConfig");
    type.Base<Asset>();
    type.Field("_developerId", &DirectAdsConfig::_developerId);
    type.Field("_securityToken", &DirectAdsConfig::_securityToken);
    type.Field("_enableBanner", &DirectAdsConfig::_enableBanner);
    type.Field("_enableInterstitial", &DirectAdsConfig::_enableInterstitial);
    type.Field("_enableRewarded", &DirectAdsConfig::_enableRewarded);
    type.Field("_bannerPosition", &DirectAdsConfig::_bannerPosition);
}
template struct Registered<DirectAdsConfig>;
