#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/AdNetworkStandIn.h"
#include "game/services/ads/system/AdNetworkNames.h"

AdSdks& AdSdks::Current() {
    static AdSdks* sdks = new AdSdks(StandIns());  // never freed, like the ad system whose units use them
    return *sdks;
}

AdSdks AdSdks::StandIns() {
    return {std::make_shared<AdNetworkStandIn>(AdNetworkNames::Mediation, &DeviceAds::mediation),
            std::make_shared<AdNetworkStandIn>(AdNetworkNames::Direct, &DeviceAds::direct),
            std::make_shared<AdNetworkStandIn>(AdNetworkNames::Gated, &DeviceAds::gated)};
}
