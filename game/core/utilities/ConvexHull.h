#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"
#include "game/core/utilities/Rectangle.h"

namespace ConvexHull {
/// The outline around at least two points, counter-clockwise from the lowest.
std::vector<Vec2> MakeConvexHull(const std::vector<Vec2>& points);
float AngleValue(float x1, float y1, float x2, float y2);  // grows like the angle, but is none; 3600 for equal points

/// The points that can lie on the outline: those that are not inside the box of `GetMinMaxBox`.
std::vector<Vec2> HullCull(const std::vector<Vec2>& points);
/// A box that surely lies within the outline. It is always the empty one: sprites have too few points to gain by more.
Rectangle GetMinMaxBox(const std::vector<Vec2>& points);
}
