#pragma once
#include "engine/core/math/Vec3.h"

namespace engine {

/// A turn in space. Only for calculating: transforms keep the angles they were given,
/// because the way back from a quaternion loses their last digits.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static Quaternion FromAngles(Vec3 degrees);  // about z, then x, then y
    Vec3 Angles() const;                         // each in [0, 360)

    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
    friend Quaternion operator*(const Quaternion& outer, const Quaternion& inner);
    friend Vec3 operator*(const Quaternion& turn, Vec3 direction);
};

}
