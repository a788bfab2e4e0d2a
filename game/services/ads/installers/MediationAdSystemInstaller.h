#pragma once
#include "game/services/ads/system/IInitializeAdSystem.h"

/// Starts the mediation network and makes its units.
class MediationAdSystemInstaller : public IInitializeAdSystem {
public:
    Task<AdList> InitializeAsync(CancelToken token) override;
};
