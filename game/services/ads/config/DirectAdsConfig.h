#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

enum class DirectBannerPosition : int32_t {
    Top,
    Bottom,
    TopCenter,
    BottomCenter,
    TopLeft,
    TopRight,
    BottomLeft,
    BottomRight
};

/// What the designers set for the direct network.
class DirectAdsConfig : public Asset {
public:
    static constexpr const char* ResourcesConfigName = "DirectAdsConfiguration";
    static Task<Ref<DirectAdsConfig>> LoadAsync();

    const std::string& DeveloperId() const { return _developerId; }
    const std::string& SecurityToken() const { return _securityToken; }
    bool EnableBanner() const { return _enableBanner; }
    void SetEnableBanner(bool value) { _enableBanner = value; }
    bool EnableInterstitial() const { return _enableInterstitial; }
    bool EnableRewarded() const { return _enableRewarded; }
    DirectBannerPosition BannerPosition() const { return _bannerPosition; }

private:
    std::string _developerId, _securityToken;
    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    DirectBannerPosition _bannerPosition = DirectBannerPosition::Bottom;

    static void Describe(TypeBuilder<DirectAdsConfig>& type);
    friend TypeAccess;
};
