#pragma once
#include <string>
#include <vector>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// What the designers set for the direct network.
class DirectAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "DirectAdsConfiguration";

    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    std::string _developerId, _securityToken;
    int _bannerPosition = 1;  // 0 top, 1 bottom

private:
    static void Describe(TypeBuilder<DirectAdsConfig>& type);
    friend TypeAccess;
};
