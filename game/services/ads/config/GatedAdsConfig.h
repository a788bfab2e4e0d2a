#pragma once
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class AdKeyConfig;

enum class GatedBannerSize : int32_t { Size300X50, Size320X50, Size728X90, Size300X250 };

class GatedBannerAdsConfig {
public:
    int Position() const { return _position; }  // 0 top, else bottom
    GatedBannerSize Size() const { return _size; }
    bool ParentalGate() const { return _parentalGate; }

private:
    int _position = 0;
    GatedBannerSize _size = GatedBannerSize::Size300X50;
    bool _parentalGate = false;

    static void Describe(TypeBuilder<GatedBannerAdsConfig>& type);
    friend TypeAccess;
};

class GatedInterstitialAdsConfig {
public:
    bool EnableBackButton() const { return _enableBackButton; }
    bool ParentalGate() const { return _parentalGate; }

private:
    bool _enableBackButton = false, _parentalGate = false;

    static void Describe(TypeBuilder<GatedInterstitialAdsConfig>& type);
    friend TypeAccess;
};

class GatedRewardedAdsConfig {
public:
    bool EnableBackButton() const { return _enableBackButton; }
    bool EnableCloseButton() const { return _enableCloseButton; }
    bool EnableCloseAtEnd() const { return _enableCloseAtEnd; }
    bool ParentalGate() const { return _parentalGate; }
    bool EnableCloseButtonNoDelay() const { return _enableCloseButtonNoDelay; }

private:
    bool _enableBackButton = false, _enableCloseButton = false, _enableCloseAtEnd = false, _parentalGate = false;
    bool _enableCloseButtonNoDelay = false;

    static void Describe(TypeBuilder<GatedRewardedAdsConfig>& type);
    friend TypeAccess;
};

/// What the designers set for the gated network.
class GatedAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "GatedAdsConfiguration";
    static Task<Ref<GatedAdsConfig>> LoadAsync();

    bool EnableBanner() const { return _enableBanner; }
    bool EnableInterstitial() const { return _enableInterstitial; }
    bool EnableRewarded() const { return _enableRewarded; }
    const GatedBannerAdsConfig& BannerConfig() const { return _bannerConfig; }
    const GatedInterstitialAdsConfig& InterstitialConfig() const { return _interstitialConfig; }
    const GatedRewardedAdsConfig& RewardedConfig() const { return _rewardedConfig; }
    Ref<AdKeyConfig> KeyConfig() const { return _keyConfig; }

private:
    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    GatedBannerAdsConfig _bannerConfig;
    GatedInterstitialAdsConfig _interstitialConfig;
    GatedRewardedAdsConfig _rewardedConfig;
    Ref<AdKeyConfig> _keyConfig;

    static void Describe(TypeBuilder<GatedAdsConfig>& type);
    friend TypeAccess;
};
