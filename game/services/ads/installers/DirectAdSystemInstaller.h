#pragma once
#include "game/services/ads/system/IInitializeAdSystem.h"

class DirectAdsConfig;

/// Starts the direct network, waits until it is ready, and makes its units.
class DirectAdSystemInstaller : public IInitializeAdSystem {
public:
    static constexpr float LongestStartSeconds = 10;  // the networks after it are waiting

    Task<AdList> InitializeAsync(CancelToken token) override;
    static AdList CreateAds(const DirectAdsConfig& config);

private:
    static void CreateDirectSceneObject(const DirectAdsConfig& config);
};
