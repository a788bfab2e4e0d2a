#pragma once
#include <cmath>
#include <optional>
#include <vector>

/// Chooses groups by one random number that an installation draws once, so that a player stays in the same ones.
class ABTestingHelper {
public:
    template <class T> struct Entry {
        int Weight = 0;
        T Value{};
    };

    static inline std::optional<float> userValue;  // once it has been read in this run
    static float UserValue();                      // 0 to 1

    /// One of the entries, which must not be empty, by their weights. Features with different offsets split the
    /// players differently.
    template <class T> static T GetGroup(float offset, const std::vector<Entry<T>>& entries) {
        float value = UserValue() + offset;
        if (value > 1) value -= 1;
        int total = 0;
        for (const Entry<T>& entry : entries) total += entry.Weight;
        const float target = std::ceil(value * static_cast<float>(total));
        int sum = 0;
        for (const Entry<T>& entry : entries)
            if (static_cast<float>(sum += entry.Weight) >= target) return entry.Value;
        return entries.back().Value;
    }
};
