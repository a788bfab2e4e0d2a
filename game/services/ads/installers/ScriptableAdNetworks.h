#pragma once
#include "engine/scene/Asset.h"
#include "game/services/ads/system/AdNetworks.h"

/// Which networks are preferred for one kind of ad.
class ScriptableAdNetworks : public Asset {
public:
    std::vector<AdNetworkInfo> info;

private:
    static void Describe(TypeBuilder<ScriptableAdNetworks>& type);
    friend TypeAccess;
};
