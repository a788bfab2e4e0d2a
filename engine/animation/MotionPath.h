#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"

namespace engine {

/// A smooth curve through points, walked at even pace.
class MotionPath {
public:
    MotionPath() = default;
    explicit MotionPath(std::vector<Vec3> points);

    bool IsEmpty() const { return lengths.empty(); }
    float Length() const { return lengths.back(); }
    Vec3 At(float share) const;  // of the length

private:
    std::vector<Vec3> points;
    std::vector<float> lengths;  // from the start to each of the small pieces

    Vec3 Curve(float place) const;  // between the first point, 0, and the last
};

}
