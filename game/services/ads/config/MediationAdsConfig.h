#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

struct IAdNetwork;

struct MediationCustomBannerSize {
    bool ShouldUseCustomSize = false;
    int PercentageWidth = 0;  // of the screen, 11 to 100

    static void Describe(TypeBuilder<MediationCustomBannerSize>& type);
};

struct MediationNetworkFlag {
    std::string Key, Value;  // without a value it tells whether the app is for children

    static void Describe(TypeBuilder<MediationNetworkFlag>& type);
};

/// A network whose ads the mediation network passes on, and what it must be told.
struct MediatedNetwork {
    std::string _name;
    std::vector<MediationNetworkFlag> _flags;

    void Integrate(IAdNetwork& network, bool childDirected) const;
    static void Describe(TypeBuilder<MediatedNetwork>& type);
};

/// What the designers set for the mediation network.
class MediationAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "MediationAdsConfiguration";

    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    bool _isChildDirected = true;
    MediationCustomBannerSize _customBannerSize;
    std::string _bannerSizes = "BANNER";  // or LARGE, RECTANGLE, SMART
    int _bannerPosition = 0;              // 1 top, 2 bottom
    bool _shouldUseAdaptiveBanner = false;
    std::string _androidKey, _iosKey, _amazonKey;
    std::vector<MediatedNetwork> _mediationNetworks;

    const std::string& Key() const;

private:
    static void Describe(TypeBuilder<MediationAdsConfig>& type);
    friend TypeAccess;
};
