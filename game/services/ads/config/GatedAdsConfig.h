#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

struct IAdNetwork;

struct GatedInterstitialAdsConfig {
    int placement = 0;
    bool _enableBackButton = false, _parentalGate = false;

    void Apply(IAdNetwork& network) const;
    static void Describe(TypeBuilder<GatedInterstitialAdsConfig>& type);
};

struct GatedRewardedAdsConfig {
    int placement = 0;
    bool _enableBackButton = false, _enableCloseButton = false, _enableCloseAtEnd = false, _parentalGate = false,
         _enableCloseButtonNoDelay = false;

    void Apply(IAdNetwork& network) const;
    static void Describe(TypeBuilder<GatedRewardedAdsConfig>& type);
};

struct GatedBannerAdsConfig {
    int placement = 0;
    int _position = 0;  // 0 top, 1 bottom
    int _size = 0;      // 0 300x50, 1 320x50, 2 728x90, 3 300x250
    bool _parentalGate = false;

    void Apply(IAdNetwork& network) const;
    static void Describe(TypeBuilder<GatedBannerAdsConfig>& type);
};

/// What the designers set for the gated network.
class GatedAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "GatedAdsConfiguration";

    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    GatedBannerAdsConfig _bannerConfig;
    GatedInterstitialAdsConfig _interstitialConfig;
    GatedRewardedAdsConfig _rewardedConfig;

private:
    static void Describe(TypeBuilder<GatedAdsConfig>& type);
    friend TypeAccess;
};
