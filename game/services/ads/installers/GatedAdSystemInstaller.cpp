#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/services/ads/config/AdKeyConfig.h"
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/drivers/GatedBannerAd.h"
#include "game/services/ads/drivers/GatedInterstitialAd.h"
#include "game/services/ads/drivers/GatedRewardedAd.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/IAdNetwork.h"
#include "game/services/ads/system/Android.h"

Task<AdList> GatedAdSystemInstaller::InitializeAsync(CancelToken token) {
    const Ref<GatedAdsConfig> config = co_await GatedAdsConfig::LoadAsync();
    if (token.IsCancelled()) throw Cancelled();
    IAdNetwork& sdk = *AdSdks::Current().gated;
    sdk.Switch("logging", IsDebugBuild);
    sdk.Start();
    co_return CreateAds(*config);
}

// A placement is the lower 32 bits of its key.
AdList GatedAdSystemInstaller::CreateAds(const GatedAdsConfig& config) {
    const auto& sdk = AdSdks::Current().gated;
    const Ref<AdKeyConfig> keys = config.KeyConfig();
    AdList units;
    if (config.EnableRewarded())
        units.push_back(std::make_shared<GatedRewardedAd>(sdk, int32_t(keys->Rewarded()), config.RewardedConfig()));
    if (config.EnableBanner())
        units.push_back(std::make_shared<GatedBannerAd>(sdk, int32_t(keys->Banner()), config.BannerConfig()));
    if (config.EnableInterstitial())
        units.push_back(
            std::make_shared<GatedInterstitialAd>(sdk, int32_t(keys->Interstitial()), config.InterstitialConfig()));
    return units;
}

bool GatedAdSystemInstaller::ShouldUse() {
    if (Device::Current().platform != "Android") return true;
    const int level = Android::Version::SDK_INT();
    Log::Info("this is the sdk level " + std::to_string(level));
    return level >= Android::VersionCodes::Oreo;
}
