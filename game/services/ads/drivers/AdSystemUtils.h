#pragma once
#include "engine/core/Event.h"
#include "game/services/ads/networks/IAdNetwork.h"
#include "game/services/ads/units/AdImpressionData.h"

namespace AdSystemUtils {
inline constexpr int WaitRewardMilliseconds = 3000;

float GetDPI();
int GetPixelsHeight(int densityIndependentHeight);  // halves go to the even neighbour
}

/// What the mediation network's drivers share. Each hears of every impression, whatever its kind of ad.
struct MediationImpressions {
    engine::Event<const AdImpressionData&> OnAdImpressionDataReceived;

protected:
    void ReportImpression(const AdAnswer& answer) const;
};
