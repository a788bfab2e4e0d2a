#pragma once
#include "engine/core/math/Vec3.h"

namespace engine {

/// A 3 by 3 matrix in double precision: the three axes, after turning or scaling. Transforms are solved with
/// it, so that only the results are rounded.
struct RotationMatrix {
    struct Axis {
        double x = 0, y = 0, z = 0;
    };
    Axis x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};

    static RotationMatrix FromAngles(Vec3 degrees);  // about z, then x, then y; quarter turns are exact
    Vec3 Angles() const;                             // each in [0, 360)

    Axis operator*(Axis a) const;
    RotationMatrix operator*(const RotationMatrix& inner) const {
        return {*this * inner.x, *this * inner.y, *this * inner.z};
    }
    RotationMatrix Transposed() const;  // of a pure rotation: its inverse

    RotationMatrix Scaled(Axis by) const;       // each axis by its factor
    RotationMatrix Mirrored(Axis signs) const;  // the rotation as seen with these axes flipped
};

double Length(RotationMatrix::Axis axis);

}
