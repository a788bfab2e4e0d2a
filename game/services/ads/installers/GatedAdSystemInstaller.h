#pragma once
#include "game/services/ads/system/IInitializeAdSystem.h"

/// Starts the gated network and makes its units.
class GatedAdSystemInstaller : public IInitializeAdSystem, public IValidateAdSystem {
public:
    Task<AdList> InitializeAsync(CancelToken token) override;
    bool ShouldUse() override;
};
