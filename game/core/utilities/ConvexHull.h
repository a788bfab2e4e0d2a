#pragma once
#include <vector>
#include "engine/core/Vec2.h"
#include "game/core/Engine.h"

namespace ConvexHull {
/// The outline around at least two points, counter-clockwise from the lowest.
std::vector<Vec2> MakeConvexHull(const std::vector<Vec2>& points);
float AngleValue(float x1, float y1, float x2, float y2);  // grows like the angle, but is none; 3600 for equal points
}
