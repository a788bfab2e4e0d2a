#include "game/services/ads/drivers/AdSystemUtils.h"
#include <cmath>
#include "engine/device/Device.h"
#include "game/services/ads/system/AdNetworkNames.h"

float AdSystemUtils::GetDPI() { return engine::Device::Current().dpi; }

int AdSystemUtils::GetPixelsHeight(int densityIndependentHeight) {
    return static_cast<int>(std::lrint(GetDPI() * static_cast<float>(densityIndependentHeight) / 160));
}

void MediationImpressions::ReportImpression(const AdAnswer& answer) const {
    if (!answer.impression) return;
    const auto& [network, adUnit, instanceName, revenue] = *answer.impression;
    OnAdImpressionDataReceived.Raise({AdNetworkNames::Mediation, network, adUnit, instanceName, "USD", revenue});
}
