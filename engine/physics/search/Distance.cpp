#include <algorithm>
#include <limits>
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/search/Convex.h"

namespace engine {

namespace {

/// Finds the shortest push that frees one collider from another. Each pair of their pieces forbids one
/// convex area of pushes; the origin is no push at all.
struct Pushes {
    std::vector<Convex> forbidden;
    float shortest = std::numeric_limits<float>::infinity();
    Vec2 best;

    static constexpr float Border = 1e-4f;  // so deep inside is still free

    void Try(Vec2 push) {
        float length = push.Length();
        if (length >= shortest) return;
        for (const Convex& area : forbidden)
            if (area.GapTo(push).distance < -Border) return;
        shortest = length;
        best = push;
    }

    /// The outline; a round corner becomes several, slightly outside.
    static std::vector<Vec2> OutlineOf(const Convex& area) {
        constexpr float step = 0.16f;  // radians
        std::vector<Vec2> outline;
        for (int i = 0; i < area.count; ++i) {
            Vec2 corner = area.sides[i].corner;
            if (area.radius <= 0) {
                outline.push_back(corner);
                continue;
            }
            Vec2 before = area.sides[(i + area.count - 1) % area.count].normal, after = area.sides[i].normal;
            float start = std::atan2(before.y, before.x),
                  turn = std::atan2(before.x * after.y - before.y * after.x, Dot(before, after));
            int steps = std::max(1, static_cast<int>(std::ceil(turn / step)));
            float radius = area.radius / std::cos(turn / static_cast<float>(steps) / 2);
            for (int k = 0; k < steps; ++k) {
                float angle = start + turn * (static_cast<float>(k) + 0.5f) / static_cast<float>(steps);
                outline.push_back(corner + Vec2{std::cos(angle), std::sin(angle)} * radius);
            }
        }
        return outline;
    }

    struct Line {
        Vec2 from, way;
        Vec2 Nearest() const {
            float square = Dot(way, way);
            return square > 0 ? from + way * std::clamp(-Dot(from, way) / square, 0.f, 1.f) : from;
        }
    };

    Vec2 Find() {
        // Usually the deepest of the areas ends where no other begins.
        const Convex* deepest = nullptr;
        for (const Convex& area : forbidden)
            if (!deepest || area.GapTo({}).distance < deepest->GapTo({}).distance) deepest = &area;
        Convex::Gap gap = deepest->GapTo({});
        Try(gap.normal * -gap.distance);
        if (std::isfinite(shortest)) return best;

        // Else the end lies on an outline, or where two of them cross.
        std::vector<Line> lines;
        for (const Convex& area : forbidden) {
            std::vector<Vec2> outline = OutlineOf(area);
            for (size_t i = 0; i < outline.size(); ++i)
                lines.push_back({outline[i], outline[(i + 1) % outline.size()] - outline[i]});
        }
        for (const Line& line : lines) Try(line.Nearest());
        std::erase_if(lines, [&](const Line& line) { return line.Nearest().Length() >= shortest; });
        for (const Line& a : lines)
            for (const Line& b : lines) {
                float cross = a.way.x * b.way.y - a.way.y * b.way.x;
                if (std::abs(cross) < 1e-9f) continue;
                Vec2 between = b.from - a.from;
                float atA = (between.x * b.way.y - between.y * b.way.x) / cross,
                      atB = (between.x * a.way.y - between.y * a.way.x) / cross;
                if (atA >= 0 && atA <= 1 && atB >= 0 && atB <= 1) Try(a.from + a.way * atA);
            }
        return best;
    }
};

}

ColliderDistance Physics::Distance(const Collider& a, const Collider& b) {
    const std::vector<Convex>&piecesA = a.PiecesNow(), &piecesB = b.PiecesNow();
    Pushes pushes;
    Convex::Gap nearest{std::numeric_limits<float>::infinity(), {}};
    for (const Convex& pieceA : piecesA)
        for (const Convex& pieceB : piecesB) {
            pushes.forbidden.push_back(Sum(pieceB, Mirrored(pieceA)));
            Convex::Gap gap = pushes.forbidden.back().GapTo({});
            if (gap.distance < nearest.distance) nearest = gap;
        }
    if (pushes.forbidden.empty()) return {};

    bool overlap = nearest.distance < -Convex::Touch;
    Vec2 push = overlap ? pushes.Find() : Vec2{};
    Closest closest{std::numeric_limits<float>::infinity(), {}, {}};
    for (const Convex& pieceA : piecesA)
        for (const Convex& pieceB : piecesB)
            if (Closest places = ClosestPlaces(Moved(pieceA, push), pieceB); places.distance < closest.distance)
                closest = places;
    if (!overlap) return {std::max(nearest.distance, 0.f), closest.onA, closest.onB, nearest.normal};
    return {-push.Length(), closest.onB - push, closest.onB, -push.Normalized()};
}

}
