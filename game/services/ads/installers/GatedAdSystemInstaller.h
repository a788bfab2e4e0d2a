#pragma once
#include "engine/device/App.h"
#include "game/services/ads/system/IInitializeAdSystem.h"

class GatedAdsConfig;

/// Starts the gated network and makes its units.
class GatedAdSystemInstaller : public IInitializeAdSystem, public IValidateAdSystem {
public:
    static constexpr bool IsDebugBuild = App::isDevelopment;

    Task<AdList> InitializeAsync(CancelToken token) override;
    bool ShouldUse() override;  // not on old versions of Android
    static AdList CreateAds(const GatedAdsConfig& config);
};
