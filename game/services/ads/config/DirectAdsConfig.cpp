#include "game/services/ads/config/DirectAdsConfig.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/config/LoadAdsConfig.h"

Task<Ref<DirectAdsConfig>> DirectAdsConfig::LoadAsync() { return LoadAdsConfig<DirectAdsConfig>(); }

static void Describe(TypeBuilder<DirectBannerPosition>& type) {
    using enum DirectBannerPosition;
    type.Name("Game", "DirectBannerPosition");
    type.Choice("Top", Top);
    type.Choice("Bottom", Bottom);
    type.Choice("TopCenter", TopCenter);
    type.Choice("BottomCenter", BottomCenter);
    type.Choice("TopLeft", TopLeft);
    type.Choice("TopRight", TopRight);
    type.Choice("BottomLeft", BottomLeft);
    type.Choice("BottomRight", BottomRight);
}
template struct Registered<DirectBannerPosition>;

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
