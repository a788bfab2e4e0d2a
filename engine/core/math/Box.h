#pragma once
#include "engine/core/math/Vec3.h"

namespace engine {

/// An upright box around something in the world. `extents` is half its size.
struct Box {
    Vec3 center, extents;

    static constexpr Box Between(Vec3 min, Vec3 max) { return {(min + max) / 2, (max - min) / 2}; }
    constexpr Vec3 Min() const { return center - extents; }
    constexpr Vec3 Max() const { return center + extents; }
    constexpr Vec3 Size() const { return extents * 2; }
    Box Joined(const Box& other) const;  // the smallest box around both

    friend constexpr bool operator==(const Box&, const Box&) = default;
};

}
