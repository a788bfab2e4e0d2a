#pragma once
#include <array>
#include <span>
#include "engine/core/math/Vec2.h"

namespace engine {

/// A convex area, rounded outwards by `radius`. Lines and points are areas of no width.
///
/// Whatever physics is asked about two shapes becomes a question about a point, or a ray, and one area:
/// shape `a` touches shape `b` where `Sum(a, Mirrored(b))` contains the origin.
struct Convex {
    static constexpr float Touch = 1e-5f;  // what is this close touches
    static constexpr int MaxCorners = 8;   // of a given shape; a sum of two has twice as many sides

    /// Runs counterclockwise from its corner to that of the next side. The ends of a line have sides too, of
    /// length 0, and a point has four.
    struct Side {
        Vec2 corner, normal;
        float angle;  // grows with that of the normal, from 0 to 4; sides are sorted by it
    };

    int count = 0;
    float radius = 0;
    bool isFlat = false;  // a line or a point
    std::array<Side, 2 * MaxCorners> sides;

    /// Corners of a convex outline, in either direction.
    static Convex Around(std::span<const Vec2> corners, float radius);

    bool IsEmptyInside() const { return isFlat && radius <= 0; }  // it can be touched, but contains nothing
    bool Touches(Vec2 point) const;                               // the border belongs to the area

    /// Where the point is seen from the border.
    struct Gap {
        float distance;  // negative inside
        Vec2 normal;     // the shortest way out
    };
    Gap GapTo(Vec2 point) const;

    /// The stretch of an endless line that lies inside, in lengths of `direction`.
    struct Stretch {
        float enter, leave;
        Vec2 normal;  // where it enters
    };
    bool Cross(Vec2 from, Vec2 direction, Stretch& stretch) const;

private:
    int SideFacing(Vec2 point, float& distance) const;
    Vec2 Next(int side) const { return sides[side + 1 == count ? 0 : side + 1].corner; }
    bool RoundOff(int side, Vec2 from, Vec2 direction, bool entering, float& at, Vec2& normal) const;
};

Convex Sum(const Convex& a, const Convex& b);
Convex Mirrored(const Convex& convex);  // at the origin
Convex Moved(const Convex& convex, Vec2 way);

bool Touching(std::span<const Convex> a, std::span<const Convex> b, float within = 0);

/// The closest places of two areas that do not overlap.
struct Closest {
    float distance;
    Vec2 onA, onB;
};
Closest ClosestPlaces(const Convex& a, const Convex& b);

}
