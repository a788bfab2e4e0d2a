#pragma once
#include <vector>
#include "game/core/Engine.h"

class NumberRange;

/// Draws whole numbers without repeating one until all were drawn. The two ends come half as often.
class Randomizer {
public:
    static constexpr int None = -999999;

    Randomizer(int min, int max);
    explicit Randomizer(const NumberRange& range);

    int minimum() const { return min; }
    int maximum() const { return max; }
    int nrLeft() const { return _nrLeft; }
    int lastNumber() const { return _lastNumber; }  // `None` before the first

    int getRandom();                // throws when all were drawn
    int getRandom(bool dontCheck);  // true: repeats allowed, nothing noted
    int getSemi();                  // any but the last one
    void reset();
    static int normalizeFloat(float initialValue, int decimals);  // 3.14159 and 2: 314

private:
    int min, max;
    int _nrLeft;
    int _lastNumber = None;
    std::vector<int> asked;

    int randomNr(int Lowerbound, int Upperbound);
    int checkIfRandom(int toCheck, const std::vector<int>& array);
};
