#include "game/promotion/events/ImpressionBatcher.h"

void ImpressionBatcher::AddImpression(const std::string& sender, int abIndex, const std::string& targetGame) {
    for (BundledImpressionData& bundle : _bundledImpressions)
        if (bundle.Sender == sender && bundle.TryAdd(targetGame, abIndex)) return;
    _bundledImpressions.emplace_back(sender).TryAdd(targetGame, abIndex);
}
