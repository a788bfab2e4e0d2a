#include "game/promotion/events/BundledImpressionData.h"

bool BundledImpressionData::TryAdd(const std::string& targetGame, int abIndex) {
    Targets.push_back(targetGame);
    Indexes.push_back(abIndex);
    if (GetTargetString().size() <= LongestTargetString) return true;
    Targets.pop_back();
    Indexes.pop_back();
    return false;
}

std::string BundledImpressionData::GetTargetString() const {
    std::string text;
    for (size_t i = 0; i < Targets.size(); ++i) text += (i ? ";" : "") + Targets[i] + ":" + std::to_string(Indexes[i]);
    return text;
}
