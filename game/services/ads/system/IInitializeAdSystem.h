#pragma once
#include <vector>
#include "game/services/ads/units/IAd.h"

using AdList = std::vector<std::shared_ptr<IAd>>;

/// Installs one ad network.
struct IInitializeAdSystem {
    virtual ~IInitializeAdSystem() = default;
    /// Starts the network's SDK and makes its enabled units, which may be none. A cancelled token cancels it.
    virtual Task<AdList> InitializeAsync(CancelToken token) = 0;
};

/// An installer that is not for every device. It is asked once, before any installer runs.
struct IValidateAdSystem {
    virtual ~IValidateAdSystem() = default;
    virtual bool ShouldUse() = 0;
};
