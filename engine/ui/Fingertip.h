#pragma once
#include "engine/core/math/Vec2.h"

namespace engine {

/// A finger on a small screen, where many a picture is smaller than its tip. Whoever touches beside such a one still
/// means it, as long as nothing else lies there.
class Fingertip {
public:
    /// `at` and `pixel`, the size of one there, are in the units of what it looks for.
    Fingertip(Vec2 at, float pixel) : at(at), width(Width() * pixel) {}

    static float Width();  // in pixels; 0 on a screen of unknown size

    /// How far it lies beside that area; infinite when it does not mean it.
    float AwayFrom(Vec2 low, Vec2 high) const;

private:
    Vec2 at;
    float width;
};

}
