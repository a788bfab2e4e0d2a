#include "game/services/ads/system/AdNetworks.h"
#include <set>
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/system/AdSystem.h"

const AdNetworkInfo* AdNetworks::GetNetworkInfo(std::string_view networkName) const {
    auto entry = std::ranges::find(config, networkName, &AdNetworkInfo::network);
    return entry == config.end() ? nullptr : &*entry;
}

void AdNetworks::ApplyTo(AdSystem& system) const {
    std::set<std::string> allowed;
    for (const AdNetworkInfo& entry : config) {
        for (const auto& ad : system.Get<IAd>())
            if (ad->NetworkName == entry.network) system.SetPriority(ad, entry.priority);
        if (entry.enabled) allowed.insert(entry.network);
    }
    for (const auto& ad : system.Get<IAd>())
        if (!allowed.contains(ad->NetworkName)) ad->SetEnabled(false);
}

void AdNetworkInfo::Describe(TypeBuilder<AdNetworkInfo>& type) {
    type.Name("Game", "Ads.Config.AdNetworkInfo");
    type.Field("priority", &AdNetworkInfo::priority);
    type.Field("network", &AdNetworkInfo::network);
    type.Field("enabled", &AdNetworkInfo::enabled);
}

void AdNetworks::Describe(TypeBuilder<AdNetworks>& type) {
    type.Name("Game", "Ads.Config.AdNetworks");
    type.Field("config", &AdNetworks::config);
}
template struct Registered<AdNetworkInfo>;
template struct Registered<AdNetworks>;
