#pragma once
#include <span>
#include <vector>
#include "engine/core/math/Vec2.h"

namespace engine {

/// Cuts an outline, which may run either way and be concave, into convex ones of at most 8 corners.
/// Nothing comes of an outline without area; one that crosses itself is filled as well as it goes.
std::vector<std::vector<Vec2>> CutConvex(std::span<const Vec2> outline);

}
