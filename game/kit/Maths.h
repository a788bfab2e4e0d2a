#pragma once
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "game/core/Engine.h"
#include "game/core/objects/ZDTurn.h"

namespace Kit {

inline float Clamp01(float value) { return value > 0 ? std::min(value, 1.f) : 0; }  // 0 for NaN

/// For numbers, vectors and colours. `t` is not limited, so that eases may swing beyond; 1 gives exactly `to`.
template <class T> T Mix(const T& from, const T& to, float t) { return t == 1 ? to : from + (to - from) * t; }
template <class T> T Lerp(const T& from, const T& to, float t) { return Mix(from, to, Clamp01(t)); }
inline float LerpAngle(float from, float to, float t) { return from + ShortestTurn(from, to) * Clamp01(t); }

/// One step towards the target, never past it.
inline float MoveTowards(float value, float target, float step) {
    return std::abs(target - value) <= step ? target : value + (target > value ? step : -step);
}

/// The next value of a progress that about doubles in every frame. It may pass 1.
inline float Doubled(float progress, float speed) { return progress + Clamp01(progress + Clock::FrameTime * speed); }

}
