#include "game/runtime/NumberRange.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <stdexcept>
#include "engine/core/Random.h"
#include "game/runtime/Randomizer.h"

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

Randomizer::Randomizer(int min, int max) : min(min), max(max) { reset(); }
Randomizer::Randomizer(const NumberRange& range) : Randomizer(range.min(), range.max()) {}

void Randomizer::reset() {
    asked.clear();
    _nrLeft = std::abs(max - min) + 1;
}

int Randomizer::randomNr(int Lowerbound, int Upperbound) {
    return static_cast<int>(std::nearbyint(static_cast<float>(Lowerbound) + Chance().Value() * static_cast<float>(Upperbound - Lowerbound)));
}

int Randomizer::checkIfRandom(int toCheck, const std::vector<int>& array) {
    while (std::find(array.begin(), array.end(), toCheck) != array.end()) toCheck = randomNr(min, max);
    return toCheck;
}

int Randomizer::getRandom() {
    if (_nrLeft < 1)
        throw std::runtime_error("You have generated all numbers between min and max, call reset if you want to begin again.(" +
                                 std::to_string(min) + "," + std::to_string(max) + ")");
    return getRandom(false);
}

int Randomizer::getRandom(bool dontCheck) {
    if (dontCheck) return _lastNumber = randomNr(min, max);
    if (_nrLeft <= 0)
        throw std::runtime_error("You have generated all numbers between min and max, call reset if you want to begin again.");
    _lastNumber = checkIfRandom(randomNr(min, max), asked);
    asked.push_back(_lastNumber);
    --_nrLeft;
    return _lastNumber;
}

int Randomizer::getSemi() {
    int number = randomNr(min, max);
    while (number == _lastNumber && min != max) number = randomNr(min, max);       // a single number has no other
    return _lastNumber = number;
}

int Randomizer::normalizeFloat(float initialValue, int decimals) {
    char shortest[64];
    std::string text(shortest, std::to_chars(shortest, shortest + sizeof shortest, initialValue, std::chars_format::fixed).ptr);
    size_t point = text.find('.');
    std::string fraction = point == std::string::npos ? "0" : text.substr(point + 1);
    fraction.resize(static_cast<size_t>(decimals), '0');
    return std::stoi(text.substr(0, point) + fraction);
}
