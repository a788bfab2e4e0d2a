#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "game/core/Engine.h"

class AdSystem;

struct AdNetworkInfo {
    int priority = 0;
    std::string network;
    bool enabled = false;

    static void Describe(TypeBuilder<AdNetworkInfo>& type);
};

/// Which networks may show ads, and which of them are preferred.
struct AdNetworks {
    std::vector<AdNetworkInfo> config;

    bool Initialized() const { return !config.empty(); }
    const AdNetworkInfo* GetNetworkInfo(std::string_view networkName) const;  // its first entry, or null

    /// Hands out the priorities and disables the units of every network without an enabled entry. Enables none.
    void ApplyTo(AdSystem& system) const;

    static void Describe(TypeBuilder<AdNetworks>& type);
};
