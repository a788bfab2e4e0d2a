#pragma once
#include <optional>
#include <string>

/// What one showing of an ad earned.
struct AdImpressionData {
    std::string AdPlatform;  // who served it
    std::string AdNetwork;   // who delivered it
    std::string AdUnit, AdFormat, AdCurrency;
    std::optional<double> AdRevenue;
};
