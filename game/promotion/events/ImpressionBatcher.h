#pragma once
#include "game/promotion/events/BundledImpressionData.h"

/// The impressions that wait to be sent, packed by sender.
class ImpressionBatcher {
public:
    void AddImpression(const std::string& sender, int abIndex, const std::string& targetGame);
    const std::vector<BundledImpressionData>& IterateImpressions() const { return _bundledImpressions; }
    void ClearImpressions() { _bundledImpressions.clear(); }

private:
    std::vector<BundledImpressionData> _bundledImpressions;
};
