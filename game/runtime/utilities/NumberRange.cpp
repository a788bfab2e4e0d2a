#include "game/runtime/utilities/NumberRange.h"
#include <algorithm>
#include <cstdlib>
#include <numeric>
#include <stdexcept>

NumberRange::NumberRange(int min, int max, std::string name) : name(std::move(name)), nrMin(min), nrMax(max) {
    if (min == max) throw std::invalid_argument("Minimum and maximum cannot be equal!");
}

bool NumberRange::verify(int nr, ComparisonMethod m) const {
    switch (m) {
    case ComparisonMethod::EQ_MIN_ONLY: return nrMin <= nr && nr < nrMax;
    case ComparisonMethod::EQ_MAX_ONLY: return nrMin < nr && nr <= nrMax;
    case ComparisonMethod::EQ_NONE: return nrMin < nr && nr < nrMax;
    case ComparisonMethod::EQ: return nrMin <= nr && nr <= nrMax;
    }
    throw std::invalid_argument("Bad comparison method!");
}

std::vector<int> NumberRange::getArray() const {
    std::vector<int> all(static_cast<size_t>(std::abs(nrMax - nrMin)) + 1);
    std::iota(all.begin(), all.end(), std::min(nrMin, nrMax));
    return all;
}

std::string NumberRange::ToString() const { return "[" + std::to_string(nrMin) + "-" + std::to_string(nrMax) + "]"; }
