#include "game/runtime/utilities/Randomizer.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include "engine/core/Random.h"
#include "game/runtime/utilities/NumberRange.h"

Randomizer::Randomizer(int min, int max) : min(min), max(max) { reset(); }
Randomizer::Randomizer(const NumberRange& range) : Randomizer(range.min(), range.max()) {}

void Randomizer::reset() {
    asked.clear();
    _nrLeft = std::abs(max - min) + 1;
}

int Randomizer::randomNr(int Lowerbound, int Upperbound) {
    return static_cast<int>(std::nearbyint(static_cast<float>(Lowerbound) +
                                           Chance().Value() * static_cast<float>(Upperbound - Lowerbound)));
}

int Randomizer::checkIfRandom(int toCheck, const std::vector<int>& array) {
    while (std::find(array.begin(), array.end(), toCheck) != array.end()) toCheck = randomNr(min, max);
    return toCheck;
}

int Randomizer::getRandom() {
    if (_nrLeft < 1)
        throw std::runtime_error(
            "You have generated all numbers between min and max, call reset if you want to begin again.(" +
            std::to_string(min) + "," + std::to_string(max) + ")");
    return getRandom(false);
}

int Randomizer::getRandom(bool dontCheck) {
    if (dontCheck) return _lastNumber = randomNr(min, max);
    if (_nrLeft <= 0)
        throw std::runtime_error(
            "You have generated all numbers between min and max, call reset if you want to begin again.");
    _lastNumber = checkIfRandom(randomNr(min, max), asked);
    asked.push_back(_lastNumber);
    --_nrLeft;
    return _lastNumber;
}

int Randomizer::getSemi() {
    int number = randomNr(min, max);
    while (number == _lastNumber && min != max) number = randomNr(min, max);  // a single number has no other
    return _lastNumber = number;
}

int Randomizer::normalizeFloat(float initialValue, int decimals) {
    char shortest[64];
    std::string text(shortest,
                     std::to_chars(shortest, shortest + sizeof shortest, initialValue, std::chars_format::fixed).ptr);
    size_t point = text.find('.');
    std::string fraction = point == std::string::npos ? "0" : text.substr(point + 1);
    fraction.resize(static_cast<size_t>(decimals), '0');
    return std::stoi(text.substr(0, point) + fraction);
}
