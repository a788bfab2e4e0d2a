#include "game/services/ads/config/AdKeyConfig.h"
#include "engine/core/TypeBuilder.h"

void AdKeyConfig::AdUnitKey::Describe(TypeBuilder<AdUnitKey>& type) {
    type.Name("Game", "AdKeyConfig+AdUnitKey");
    type.Field("Android", &AdUnitKey::Android);
    type.Field("Ios", &AdUnitKey::Ios);
    type.Field("Huawei", &AdUnitKey::Huawei);
}
template struct Registered<AdKeyConfig::AdUnitKey>;

void AdKeyConfig::Describe(TypeBuilder<AdKeyConfig>& type) {
    type.Name("Game", "AdKeyConfig");
    type.Base<Asset>();
    type.Field("_rewarded", &AdKeyConfig::_rewarded);
    type.Field("_interstitial", &AdKeyConfig::_interstitial);
    type.Field("_banner", &AdKeyConfig::_banner);
}
template struct Registered<AdKeyConfig>;

void AdKeyConfigString::AdUnitKey::Describe(TypeBuilder<AdUnitKey>& type) {
    type.Name("Game", "AdKeyConfigString+AdUnitKey");
    type.Field("Android", &AdUnitKey::Android);
    type.Field("Ios", &AdUnitKey::Ios);
    type.Field("Huawei", &AdUnitKey::Huawei);
}
template struct Registered<AdKeyConfigString::AdUnitKey>;

void AdKeyConfigString::Describe(TypeBuilder<AdKeyConfigString>& type) {
    type.Name("Game", "AdKeyConfigString");
    type.Base<Asset>();
    type.Field("_rewarded", &AdKeyConfigString::_rewarded);
    type.Field("_rewardedInterstitial", &AdKeyConfigString::_rewardedInterstitial);
    type.Field("_interstitial", &AdKeyConfigString::_interstitial);
    type.Field("_banner", &AdKeyConfigString::_banner);
}
template struct Registered<AdKeyConfigString>;
