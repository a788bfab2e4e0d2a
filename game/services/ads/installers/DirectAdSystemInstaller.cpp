#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/drivers/DirectBannerAd.h"
#include "game/services/ads/drivers/DirectInterstitialAd.h"
#include "game/services/ads/drivers/DirectRewardedAd.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/DirectSdkComponent.h"

Task<AdList> DirectAdSystemInstaller::InitializeAsync(CancelToken token) {
    const Ref<DirectAdsConfig> config = co_await DirectAdsConfig::LoadAsync();
    if (token.IsCancelled()) throw Cancelled();
    CreateDirectSceneObject(*config);
    for (int left = Clock::Frames(LongestStartSeconds); !AdSdks::Current().direct->IsStarted(); --left) {
        if (left == 0) throw std::runtime_error("The direct ad network did not start");
        co_await NextFrame(token);
    }
    co_return CreateAds(*config);
}

void DirectAdSystemInstaller::CreateDirectSceneObject(const DirectAdsConfig& config) {
    SceneObject& holder = SceneObject::Create("DirectObject");
    Scenes::Preserve(holder);
    holder.SetActive(false);
    auto& sdk = holder.Add<DirectSdkComponent>();
    sdk.publisherId = config.DeveloperId();
    sdk.securityToken = config.SecurityToken();
    holder.SetActive(true);
}

AdList DirectAdSystemInstaller::CreateAds(const DirectAdsConfig& config) {
    const auto& sdk = AdSdks::Current().direct;
    AdList units;
    if (config.EnableRewarded()) units.push_back(std::make_shared<DirectRewardedAd>(sdk));
    if (config.EnableBanner()) units.push_back(std::make_shared<DirectBannerAd>(sdk, config.BannerPosition()));
    if (config.EnableInterstitial()) units.push_back(std::make_shared<DirectInterstitialAd>(sdk));
    return units;
}
