#pragma once
#include "game/services/ads/system/IInitializeAdSystem.h"

class MediationAdsConfig;

/// Starts the mediation network and makes its units. It does not wait for the network to be ready.
class MediationAdSystemInstaller : public IInitializeAdSystem {
public:
    Task<AdList> InitializeAsync(CancelToken token) override;
    static AdList CreateAds(const MediationAdsConfig& config);
};
