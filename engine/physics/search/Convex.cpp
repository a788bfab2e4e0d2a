#include "engine/physics/search/Convex.h"
#include <algorithm>
#include <limits>

namespace engine {

static constexpr float ShortestSide = 1e-7f;  // anything shorter has no direction to speak of

static float Cross2(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
static Vec2 RightOf(Vec2 way) { return {way.y, -way.x}; }
static Vec2 LeftOf(Vec2 way) { return {-way.y, way.x}; }

/// Grows like the angle, but costs no arc tangent.
static float AngleOf(Vec2 normal) {
    float x = normal.x / (std::abs(normal.x) + std::abs(normal.y));
    return normal.y >= 0 ? 1 - x : 3 + x;
}

static Convex::Side SideFrom(Vec2 corner, Vec2 normal) { return {corner, normal, AngleOf(normal)}; }

static void SortSides(Convex& convex) {
    auto begin = convex.sides.begin(), end = begin + convex.count;
    std::rotate(
        begin,
        std::min_element(begin, end, [](const Convex::Side& a, const Convex::Side& b) { return a.angle < b.angle; }),
        end);
}

/// A line, or a point when both ends are the same.
static Convex Line(Vec2 a, Vec2 b, float radius) {
    Convex line;
    Vec2 way = b - a;
    float length = way.Length();
    Vec2 along = length > ShortestSide ? way / length : Vec2{1, 0};
    line.sides[0] = SideFrom(a, RightOf(along));
    line.sides[1] = SideFrom(b, along);
    line.sides[2] = SideFrom(b, LeftOf(along));
    line.sides[3] = SideFrom(a, -along);
    line.count = 4;
    line.radius = radius;
    line.isFlat = true;
    SortSides(line);
    return line;
}

Convex Convex::Around(std::span<const Vec2> corners, float radius) {
    Vec2 first = corners.front(), farthest = first;
    float area = 0, length = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        Vec2 corner = corners[i], next = corners[(i + 1) % corners.size()];
        area += Cross2(corner - first, next - first);
        if (float distance = (corner - first).Length(); distance > length) {
            length = distance;
            farthest = corner;
        }
    }
    if (corners.size() < 3 || std::abs(area) <= 1e-6f * length) {
        Vec2 other = first;  // the corners lie in a row, and the first is not always at its end
        for (Vec2 corner : corners)
            if ((corner - farthest).Length() > (other - farthest).Length()) other = corner;
        return Line(farthest, other, radius);
    }
    Convex convex;
    convex.radius = radius;
    for (size_t i = 0; i < corners.size(); ++i) {
        size_t at = area > 0 ? i : corners.size() - 1 - i;
        size_t after = area > 0 ? (i + 1) % corners.size() : (at + corners.size() - 1) % corners.size();
        Vec2 way = corners[after] - corners[at];
        if (float side = way.Length(); side > ShortestSide)
            convex.sides[convex.count++] = SideFrom(corners[at], RightOf(way) / side);
    }
    SortSides(convex);
    return convex;
}

/// The side whose line the point is farthest outside of, or the least deep inside.
int Convex::SideFacing(Vec2 point, float& distance) const {
    int facing = 0;
    distance = -std::numeric_limits<float>::infinity();
    for (int i = 0; i < count; ++i) {
        float outside = Dot(sides[i].normal, point - sides[i].corner);
        if (outside > distance) {
            distance = outside;
            facing = i;
        }
    }
    return facing;
}

/// The place on the line from `a` to `b` that is closest to the point.
static Vec2 NearestOnLine(Vec2 a, Vec2 b, Vec2 point) {
    Vec2 way = b - a;
    float square = Dot(way, way);
    if (square <= ShortestSide * ShortestSide) return a;
    return a + way * std::clamp(Dot(point - a, way) / square, 0.f, 1.f);
}

bool Convex::Touches(Vec2 point) const {
    float distance;
    int side = SideFacing(point, distance);
    if (distance <= Touch) return true;
    if (distance > radius + Touch) return false;
    return (point - NearestOnLine(sides[side].corner, Next(side), point)).Length() <= radius + Touch;
}

Convex::Gap Convex::GapTo(Vec2 point) const {
    float distance;
    int side = SideFacing(point, distance);
    if (distance > 0) {
        Vec2 way = point - NearestOnLine(sides[side].corner, Next(side), point);
        if (float length = way.Length(); length > Touch) return {length - radius, way / length};
    }
    return {distance - radius, sides[side].normal};
}

/// The line meets the side's line, moved out by the radius, beyond the side's end: there the corner is round.
bool Convex::RoundOff(int side, Vec2 from, Vec2 direction, bool entering, float& at, Vec2& normal) const {
    Vec2 corner = sides[side].corner, next = Next(side), along = LeftOf(sides[side].normal);
    float place = Dot(from + direction * at - corner, along);
    if (place >= 0 && place <= Dot(next - corner, along)) return true;
    Vec2 center = place < 0 ? corner : next;
    // The line's closest place to the centre, and half the chord around it.
    float square = Dot(direction, direction), middle = Dot(center - from, direction) / square;
    Vec2 away = from + direction * middle - center;
    float chord = radius * radius - Dot(away, away);
    if (chord < -2 * radius * Touch) return false;
    float half = std::sqrt(std::max(chord, 0.f) / square);
    at = entering ? middle - half : middle + half;
    normal = (from + direction * at - center) / radius;
    return true;
}

bool Convex::Cross(Vec2 from, Vec2 direction, Stretch& stretch) const {
    float enter = -std::numeric_limits<float>::infinity(), leave = -enter, slack = 0;
    int first = 0, last = 0;
    for (int i = 0; i < count; ++i) {
        float inside = Dot(sides[i].normal, sides[i].corner - from) + radius, speed = Dot(sides[i].normal, direction);
        if (std::abs(speed) < 1e-6f) {
            if (inside < -Touch) return false;
        } else if (float at = inside / speed; speed < 0) {
            if (at > enter) {
                enter = at;
                first = i;
            }
        } else if (at < leave) {
            leave = at;
            last = i;
        }
    }
    for (int i : {first, last}) slack += Touch / std::max(std::abs(Dot(sides[i].normal, direction)), 1e-6f);
    if (!(enter <= leave + slack)) return false;
    stretch = {enter, leave, sides[first].normal};
    if (radius <= 0) return true;
    Vec2 unused;
    return RoundOff(first, from, direction, true, stretch.enter, stretch.normal) &&
           RoundOff(last, from, direction, false, stretch.leave, unused);
}

Convex Sum(const Convex& a, const Convex& b) {
    Convex sum;
    sum.radius = a.radius + b.radius;
    sum.isFlat = a.isFlat && b.isFlat;  // only roughly: two lines that cross span an area
    int i = 0, j = 0;
    while (i < a.count || j < b.count) {
        Vec2 corner = a.sides[i % a.count].corner + b.sides[j % b.count].corner;
        float angleA = i < a.count ? a.sides[i].angle : 5, angleB = j < b.count ? b.sides[j].angle : 5;
        const Convex::Side& side = angleA <= angleB ? a.sides[i] : b.sides[j];
        sum.sides[sum.count++] = {corner, side.normal, side.angle};
        if (angleA <= angleB) ++i;
        if (angleB <= angleA) ++j;
    }
    return sum;
}

Convex Mirrored(const Convex& convex) {
    Convex mirrored = convex;
    int half = 0;  // the sides from here on come first: their angles pass 4
    while (half < convex.count && convex.sides[half].angle < 2) ++half;
    for (int i = 0; i < convex.count; ++i) {
        int from = half + i < convex.count ? half + i : half + i - convex.count;
        const Convex::Side& side = convex.sides[from];
        mirrored.sides[i] = {-side.corner, -side.normal, side.angle < 2 ? side.angle + 2 : side.angle - 2};
    }
    return mirrored;
}

Convex Moved(const Convex& convex, Vec2 way) {
    Convex moved = convex;
    for (int i = 0; i < moved.count; ++i) moved.sides[i].corner += way;
    return moved;
}

bool Touching(std::span<const Convex> a, std::span<const Convex> b, float within) {
    for (const Convex& piece : a) {
        Convex mirrored = Mirrored(piece);
        mirrored.radius += within;
        for (const Convex& other : b)
            if (Sum(other, mirrored).Touches({})) return true;
    }
    return false;
}

Closest ClosestPlaces(const Convex& a, const Convex& b) {
    Closest best{std::numeric_limits<float>::infinity(), {}, {}};
    auto tryCorners = [&](const Convex& from, const Convex& to, bool isA) {
        for (int i = 0; i < from.count; ++i)
            for (int j = 0; j < to.count; ++j) {
                Vec2 corner = from.sides[i].corner;
                Vec2 place = NearestOnLine(to.sides[j].corner, to.sides[j + 1 == to.count ? 0 : j + 1].corner, corner);
                float distance = (corner - place).Length();
                if (distance < best.distance) best = {distance, isA ? corner : place, isA ? place : corner};
            }
    };
    tryCorners(a, b, true);
    tryCorners(b, a, false);
    if (best.distance > Convex::Touch) {
        Vec2 way = (best.onB - best.onA) / best.distance;
        best.onA += way * a.radius;
        best.onB -= way * b.radius;
    }
    best.distance -= a.radius + b.radius;
    return best;
}

}
