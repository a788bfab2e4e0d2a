#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/ads/config/LoadAdsConfig.h"
#include "game/services/ads/networks/AdNetworkStandIn.h"
#include "game/services/ads/drivers/MediationRewardedAd.h"
#include "game/services/ads/drivers/MediationBannerAd.h"
#include "game/services/ads/drivers/MediationInterstitialAd.h"

Task<AdList> MediationAdSystemInstaller::InitializeAsync(CancelToken token) {
    auto config = LoadAdsConfig<MediationAdsConfig>();
    if (token.IsCancelled()) throw Cancelled();
    auto network = AdNetworkStandIn::Open("MediationStandIn");
    for (const MediatedNetwork& mediated : config->_mediationNetworks)
        mediated.Integrate(*network, config->_isChildDirected);
    network->Configure("key", config->Key());
    network->Start();
    network->Configure("trackNetworkState", "true");

    AdList units;
    if (config->_enableRewarded) units.push_back(std::make_shared<MediationRewardedAd>(network));
    if (config->_enableBanner) units.push_back(std::make_shared<MediationBannerAd>(network, *config));
    if (config->_enableInterstitial) units.push_back(std::make_shared<MediationInterstitialAd>(network));
    co_return units;
}
