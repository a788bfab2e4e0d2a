#pragma once
#include <cmath>

/// The shorter way from one angle to another, in degrees: from -180 to 180.
inline float ShortestTurn(float from, float to) {
    float turn = std::fmod(to - from, 360.f);
    if (turn < 0) turn += 360;
    return turn > 180 ? turn - 360 : turn;
}
