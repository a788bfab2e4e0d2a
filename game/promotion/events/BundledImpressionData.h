#pragma once
#include <string>
#include <vector>

/// As many impressions of one sender as fit into one analytics event.
class BundledImpressionData {
public:
    static constexpr size_t LongestTargetString = 99;

    std::string Sender;
    std::vector<std::string> Targets;  // short identifiers, in the order shown
    std::vector<int> Indexes;          // the A/B choice of each

    explicit BundledImpressionData(std::string sender) : Sender(std::move(sender)) {}

    bool TryAdd(const std::string& targetGame, int abIndex);  // false when it is full
    std::string GetTargetString() const;                      // "a1:0;b2:-1"
};
