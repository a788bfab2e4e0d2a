#pragma once
#include "game/services/ads/config/GatedAdsConfig.h"

struct IAdNetwork;

// Each hands the designers' settings for one kind of ad to the gated network's SDK. A value that the SDK has no
// setting for throws std::out_of_range.

namespace GatedBannerAdsConfigExtension {
void Apply(const GatedBannerAdsConfig& config, IAdNetwork& sdk);
}
namespace GatedInterstitialAdsConfigExtension {
void Apply(const GatedInterstitialAdsConfig& config, IAdNetwork& sdk);
}
namespace GatedRewardedAdsConfigExtension {
void Apply(const GatedRewardedAdsConfig& config, IAdNetwork& sdk);
}
