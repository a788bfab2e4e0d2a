#pragma once
#include "engine/core/Vec3.h"

namespace engine {

/// A 3 by 3 matrix in double precision: the three axes, after turning or scaling. Transforms are solved with
/// it, so that only the results are rounded.
struct Turn {
    struct Axis {
        double x = 0, y = 0, z = 0;
    };
    Axis x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};

    static Turn FromAngles(Vec3 degrees);  // about z, then x, then y; quarter turns are exact
    Vec3 Angles() const;                   // each in [0, 360)

    Axis operator*(Axis a) const;
    Turn operator*(const Turn& inner) const { return {*this * inner.x, *this * inner.y, *this * inner.z}; }
    Turn Back() const;  // the turn that undoes this one

    Turn Scaled(Axis by) const;       // each axis by its factor
    Turn Mirrored(Axis signs) const;  // the same turn seen in mirrors
};

double Length(Turn::Axis axis);

}
