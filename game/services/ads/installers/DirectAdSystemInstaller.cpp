#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/config/LoadAdsConfig.h"
#include "game/services/ads/networks/AdNetworkStandIn.h"
#include "game/services/ads/drivers/DirectRewardedAd.h"
#include "game/services/ads/drivers/DirectBannerAd.h"
#include "game/services/ads/drivers/DirectInterstitialAd.h"

Task<AdList> DirectAdSystemInstaller::InitializeAsync(CancelToken token) {
    auto config = LoadAdsConfig<DirectAdsConfig>();
    if (token.IsCancelled()) throw Cancelled();
    auto network = AdNetworkStandIn::Open("DirectStandIn");
    network->Configure("publisherId", config->_developerId);
    network->Configure("securityToken", config->_securityToken);
    network->Start();
    for (int left = Clock::Frames(LongestStartSeconds); !network->IsStarted(); --left) {
        if (left == 0) throw std::runtime_error("The direct ad network did not start");
        co_await NextFrame(token);
    }

    AdList units;
    if (config->_enableRewarded) units.push_back(std::make_shared<DirectRewardedAd>(network));
    if (config->_enableBanner) units.push_back(std::make_shared<DirectBannerAd>(network, config->_bannerPosition));
    if (config->_enableInterstitial) units.push_back(std::make_shared<DirectInterstitialAd>(network));
    co_return units;
}
