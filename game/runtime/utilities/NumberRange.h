#pragma once
#include <string>
#include <vector>
#include "game/core/Engine.h"

/// Whole numbers between two bounds, which must differ.
class NumberRange {
public:
    enum class ComparisonMethod { EQ_MIN_ONLY = 0, EQ_MAX_ONLY = 1, EQ_NONE = 2, EQ = 3 };  // which bounds belong to it

    std::string name = "unnamed";

    NumberRange() = default;
    NumberRange(int min, int max, std::string name = "unnamed");

    int min() const { return nrMin; }
    int max() const { return nrMax; }
    bool verify(int nr, ComparisonMethod m = ComparisonMethod::EQ) const;
    std::vector<int> getArray() const;  // ascending
    std::string ToString() const;       // "[1-8]"

private:
    int nrMin = 0, nrMax = 1;
};
