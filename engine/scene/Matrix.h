#pragma once
#include "engine/core/math/Vec3.h"

namespace engine {

/// Where the axes and the origin of a transform lie in the world.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, at;
    bool onlyShifts = true;  // the axes are those of the world: then nothing is lost by rounding

    Vec3 ToWorld(const Vec3& p) const {
        if (onlyShifts) return at + p;
        return x * p.x + y * p.y + z * p.z + at;
    }
};

}
