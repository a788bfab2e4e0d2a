#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "engine/device/Device.h"
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/config/LoadAdsConfig.h"
#include "game/services/ads/networks/AdNetworkStandIn.h"
#include "game/services/ads/drivers/GatedRewardedAd.h"
#include "game/services/ads/drivers/GatedBannerAd.h"
#include "game/services/ads/drivers/GatedInterstitialAd.h"

Task<AdList> GatedAdSystemInstaller::InitializeAsync(CancelToken token) {
    auto config = LoadAdsConfig<GatedAdsConfig>();
    if (token.IsCancelled()) throw Cancelled();
    auto network = AdNetworkStandIn::Open("GatedStandIn");
    network->Start();

    AdList units;
    if (config->_enableRewarded)
        units.push_back(
            std::make_shared<GatedRewardedAd>(network, config->_rewardedConfig.placement, config->_rewardedConfig));
    if (config->_enableBanner)
        units.push_back(
            std::make_shared<GatedBannerAd>(network, config->_bannerConfig.placement, config->_bannerConfig));
    if (config->_enableInterstitial)
        units.push_back(std::make_shared<GatedInterstitialAd>(network, config->_interstitialConfig.placement,
                                                              config->_interstitialConfig));
    co_return units;
}

bool GatedAdSystemInstaller::ShouldUse() {
    constexpr int Oreo = 26;
    const Device& device = Device::Current();
    if (device.platform != "Android") return true;
    Log::Info("this is the sdk level " + std::to_string(device.apiLevel));
    return device.apiLevel >= Oreo;
}
