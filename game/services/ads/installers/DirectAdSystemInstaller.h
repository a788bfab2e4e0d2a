#pragma once
#include "game/services/ads/system/IInitializeAdSystem.h"

/// Starts the direct network and makes its units.
class DirectAdSystemInstaller : public IInitializeAdSystem {
public:
    static constexpr float LongestStartSeconds = 10;  // the networks after it are waiting

    Task<AdList> InitializeAsync(CancelToken token) override;
};
