#include "game/services/ads/system/PlayerLoopSystemUtils.h"

void PlayerLoopSystemUtils::Cleanup(FrameStep& loop, const Filter& shouldKeep) {
    for (FrameStep& step : loop.steps) Cleanup(step, shouldKeep);
    std::erase_if(loop.steps, [&](const auto& step) { return ShouldRemove(step, shouldKeep); });
}

bool PlayerLoopSystemUtils::ShouldRemove(const FrameStep& loop, const Filter& shouldKeep) {
    return loop.steps.empty() && !shouldKeep(loop.name);
}
