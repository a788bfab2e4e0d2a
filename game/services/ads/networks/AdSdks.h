#pragma once
#include <memory>
#include "game/services/ads/networks/IAdNetwork.h"

/// The SDKs of the three ad networks. This is the one place that knows that they are stand-ins.
struct AdSdks {
    std::shared_ptr<IAdNetwork> mediation, direct, gated;

    static AdSdks& Current();
    static AdSdks StandIns();
};
