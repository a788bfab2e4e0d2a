#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/ads/drivers/MediationBannerAd.h"
#include "game/services/ads/drivers/MediationInterstitialAd.h"
#include "game/services/ads/drivers/MediationRewardedAd.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/IAdNetwork.h"

Task<AdList> MediationAdSystemInstaller::InitializeAsync(CancelToken token) {
    const Ref<MediationAdsConfig> config = co_await MediationAdsConfig::LoadAsync();
    if (token.IsCancelled()) throw Cancelled();
    MediatedNetworkIntegrationHelper(config->MediationNetworks()).Integrate(config->IsChildDirected());
    IAdNetwork& sdk = *AdSdks::Current().mediation;
    sdk.Configure("key", config->Key());
    sdk.Configure("adUnits", "rewarded,interstitial,banner");
    sdk.Start();
    sdk.Switch("trackNetworkState", true);
    co_return CreateAds(*config);
}

AdList MediationAdSystemInstaller::CreateAds(const MediationAdsConfig& config) {
    const auto& sdk = AdSdks::Current().mediation;
    AdList units;
    if (config.EnableRewarded()) units.push_back(std::make_shared<MediationRewardedAd>(sdk));
    if (config.EnableBanner())
        units.push_back(std::make_shared<MediationBannerAd>(sdk, NameOf(config.BannerSize()), config.BannerPosition(),
                                                            config.CustomBannerSize(),
                                                            config.ShouldUseAdaptiveBanner()));
    if (config.EnableInterstitial()) units.push_back(std::make_shared<MediationInterstitialAd>(sdk));
    return units;
}
