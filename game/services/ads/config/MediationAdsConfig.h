#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/Task.h"
#include "game/services/ads/config/MediatedNetwork.h"

enum class BannerSizes : int32_t { BANNER, LARGE, RECTANGLE, SMART };
const char* NameOf(BannerSizes size);  // by which the mediation network's SDK knows it

struct MediationCustomBannerSize {
    bool ShouldUseCustomSize = false;
    int PercentageWidth = 0;  // of the screen, 11 to 100

    static void Describe(TypeBuilder<MediationCustomBannerSize>& type);
};

/// What the designers set for the mediation network.
class MediationAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "MediationAdsConfiguration";
    static Task<Ref<MediationAdsConfig>> LoadAsync();

    bool IsChildDirected() const { return _isChildDirected; }
    void SetIsChildDirected(bool value) { _isChildDirected = value; }
    bool EnableBanner() const { return _enableBanner; }
    void SetEnableBanner(bool value) { _enableBanner = value; }
    bool EnableInterstitial() const { return _enableInterstitial; }
    bool EnableRewarded() const { return _enableRewarded; }
    MediationCustomBannerSize CustomBannerSize() const { return _customBannerSize; }
    BannerSizes BannerSize() const { return _bannerSizes; }
    void SetBannerSize(BannerSizes value) { _bannerSizes = value; }
    int BannerPosition() const { return _bannerPosition; }  // 1 top, 2 bottom
    bool ShouldUseAdaptiveBanner() const { return _shouldUseAdaptiveBanner; }
    void SetShouldUseAdaptiveBanner(bool value) { _shouldUseAdaptiveBanner = value; }
    const std::string& Key() const;  // of the app, for this platform
    const std::vector<MediatedNetwork>& MediationNetworks() const { return _mediationNetworks; }
    void SetMediationNetworks(std::vector<MediatedNetwork> value) { _mediationNetworks = std::move(value); }

private:
    bool _isChildDirected = true;
    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    MediationCustomBannerSize _customBannerSize;
    BannerSizes _bannerSizes = BannerSizes::BANNER;
    int _bannerPosition = 0;
    bool _shouldUseAdaptiveBanner = false;
    std::string _androidKey, _iosKey, _amazonKey;
    std::vector<MediatedNetwork> _mediationNetworks;

    static void Describe(TypeBuilder<MediationAdsConfig>& type);
    friend TypeAccess;
};
