#pragma once
#include <algorithm>
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

/// The two anchors of a rectangle, as shares of its parent.
struct MinMax {
    Vec2 min, max;

    constexpr MinMax(float minX, float minY, float maxX, float maxY)
        : min{Share(minX), Share(minY)}, max{Share(maxX), Share(maxY)} {}
    constexpr MinMax(Vec2 min, Vec2 max) : MinMax(min.x, min.y, max.x, max.y) {}

private:
    static constexpr float Share(float value) { return std::clamp(value, 0.f, 1.f); }
};

namespace Anchors {
constexpr MinMax TopLeft{0, 1, 0, 1}, TopCenter{0.5f, 1, 0.5f, 1}, TopRight{1, 1, 1, 1}, TopStretch{0, 1, 1, 1};
constexpr MinMax MiddleLeft{0, 0.5f, 0, 0.5f}, MiddleCenter{0.5f, 0.5f, 0.5f, 0.5f}, MiddleRight{1, 0.5f, 1, 0.5f},
    MiddleStretch{0, 0.5f, 1, 0.5f};
constexpr MinMax BottomLeft{0, 0, 0, 0}, BottomCenter{0.5f, 0, 0.5f, 0}, BottomRight{1, 0, 1, 0},
    BottomStretch{0, 0, 1, 0};
constexpr MinMax StretchLeft{0, 0, 0, 1}, StretchCenter{0.5f, 0, 0.5f, 1}, StretchRight{1, 0, 1, 1},
    StretchStretch{0, 0, 1, 1};
constexpr MinMax TrueCenter = MiddleCenter, TrueStretch = StretchStretch;
}
