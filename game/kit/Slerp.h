#pragma once
#include "engine/core/math/Vec3.h"
#include "game/core/Engine.h"

namespace Kit {

/// Turns one vector into the other, seen from the origin: direction and length both change evenly. `t` is limited
/// to 0..1. Parallel, opposite and zero vectors have no plane to turn in, and blend in a straight line.
Vec3 Slerp(Vec3 from, Vec3 to, float t);

}
