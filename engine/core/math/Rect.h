#pragma once
#include "engine/core/math/Vec2.h"

namespace engine {

/// A rectangle in the plane; (x, y) is its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }

    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

}
