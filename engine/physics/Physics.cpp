#include "engine/physics/Physics.h"
#include <algorithm>
#include <limits>
#include "engine/physics/Collider.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/TriggersHidden.h"
#include "engine/physics/search/ColliderIndex.h"
#include "engine/physics/search/HitList.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {

b2AABB BoxAround(Vec2 a, Vec2 b, Vec2 margin) {
    return {{std::min(a.x, b.x) - margin.x, std::min(a.y, b.y) - margin.y},
            {std::max(a.x, b.x) + margin.x, std::max(a.y, b.y) + margin.y}};
}

template <class F> void FindOn(const b2AABB& box, LayerMask mask, F each) {
    ColliderIndex& index = ColliderIndex::Get();
    index.Refresh();
    index.Find(box, mask, each);
}

bool ContainsPoint(const ColliderEntry& entry, Vec2 point) {
    return std::any_of(entry.pieces.begin(), entry.pieces.end(),
                       [&](const Convex& piece) { return !piece.IsEmptyInside() && piece.Touches(point); });
}

/// What a ray or a box meets on its way.
struct Way {
    Vec2 from, direction;  // of length 1
    float length;
    const Convex* box = nullptr;  // what moves along; none: a point
    StartInside inside = StartInside::Report;

    static std::vector<Convex::Stretch> stretches;
    static constexpr float Seam = 1e-3f;  // a narrower gap is none

    b2AABB Around() const {
        Vec2 to{direction.x ? from.x + direction.x * length : from.x,
                direction.y ? from.y + direction.y * length : from.y},
            half;
        for (int i = 0; box && i < box->count; ++i)
            half = {std::max(half.x, box->sides[i].corner.x), std::max(half.y, box->sides[i].corner.y)};
        return BoxAround(from, to, half + Vec2{Convex::Touch, Convex::Touch});
    }

    /// False when it never meets the collider.
    bool Meets(const ColliderEntry& entry, Convex::Stretch& first, const Convex*& piece) const {
        stretches.clear();
        first.enter = std::numeric_limits<float>::infinity();
        for (const Convex& each : entry.pieces) {
            Convex::Stretch stretch;
            if (!(box ? Sum(each, *box) : each).Cross(from, direction, stretch)) continue;
            if (stretch.leave < -Convex::Touch || stretch.enter > length + Convex::Touch) continue;
            if (inside == StartInside::Skip) stretches.push_back(stretch);
            if (stretch.enter < first.enter) {
                first = stretch;
                piece = &each;
            }
        }
        if (inside == StartInside::Skip && first.enter <= 0) return MeetsAgain(first);
        return first.enter <= length + Convex::Touch;
    }

    /// The first entry after the line has left the area it starts in. Areas that meet at a seam are one.
    static bool MeetsAgain(Convex::Stretch& first) {
        std::sort(stretches.begin(), stretches.end(), [](const auto& a, const auto& b) { return a.enter < b.enter; });
        float reach = 0;
        for (const Convex::Stretch& stretch : stretches) {
            if (stretch.enter > reach + Seam) {
                first = stretch;
                return true;
            }
            reach = std::max(reach, stretch.leave);
        }
        return false;
    }

    /// Where the box, which has come this far, touches the piece. On a parallel side that is the place
    /// nearest to the way of its centre.
    Vec2 TouchingPlace(const Convex& piece, const Convex::Stretch& at) const {
        Vec2 normal = at.normal, along{-normal.y, normal.x}, center = from + direction * at.enter;
        struct Face {
            float height = -std::numeric_limits<float>::infinity(), low = 0, high = 0;
        };
        auto faceOf = [&](const Convex& shape, Vec2 offset, float sign) {
            Face face;
            for (int i = 0; i < shape.count; ++i) {
                Vec2 corner = shape.sides[i].corner + offset;
                float height = Dot(corner, normal) * sign, place = Dot(corner, along);
                if (height > face.height + 1e-3f) face = {height, place, place};
                else if (height > face.height - 1e-3f)
                    face = {std::max(height, face.height), std::min(face.low, place), std::max(face.high, place)};
            }
            return face;
        };
        Face own = faceOf(*box, center, -1), other = faceOf(piece, {}, 1);
        float surface = other.height + piece.radius, speed = Dot(direction, normal);
        float place = Dot(
            std::abs(speed) > 1e-6f ? center + direction * ((surface - Dot(center, normal)) / speed) : center, along);
        float low = std::max(own.low, other.low), high = std::max(low, std::min(own.high, other.high));
        return normal * surface + along * std::clamp(place, low, high);
    }
};
std::vector<Convex::Stretch> Way::stretches;

int FindPoint(Vec2 point, LayerMask mask, std::span<RayHit> hits) {
    HitList found;
    FindOn(BoxAround(point, point, {Convex::Touch, Convex::Touch}), mask, [&](const ColliderEntry& entry) {
        if (!(entry.isTrigger && TriggersHidden::IsInForce()) && ContainsPoint(entry, point))
            found.Add(entry, 0, point);
    });
    return found.Write(hits);
}

int FindAlong(const Way& way, LayerMask mask, std::span<RayHit> hits) {
    HitList found;
    FindOn(way.Around(), mask, [&](const ColliderEntry& entry) {
        if (entry.isTrigger && TriggersHidden::IsInForce()) return;
        Convex::Stretch at;
        const Convex* piece = nullptr;
        if (!way.Meets(entry, at, piece)) return;
        if (at.enter <= 0) found.Add(entry, 0, way.from, way.length > 0 ? -way.direction : Vec2{});
        else
            found.Add(entry, at.enter, way.box ? way.TouchingPlace(*piece, at) : way.from + way.direction * at.enter,
                      at.normal);
    });
    return found.Write(hits);
}

constexpr float NoWay = 1e-5f;

int FindAlongRay(Vec2 from, Vec2 direction, float length, StartInside inside, LayerMask mask, std::span<RayHit> hits) {
    if (direction.Length() < NoWay || length < NoWay) return FindPoint(from, mask, hits);
    return FindAlong({from, direction.Normalized(), length, nullptr, inside}, mask, hits);
}

Convex BoxOf(Vec2 center, Vec2 size) {
    Vec2 half = size / 2, corners[] = {center - half,
                                       {center.x + half.x, center.y - half.y},
                                       center + half,
                                       {center.x - half.x, center.y + half.y}};
    return Convex::Around(corners, 0);
}

}

int Physics::RayAll(Vec2 from, Vec2 direction, float length, LayerMask mask, std::span<RayHit> hits) {
    return FindAlongRay(from, direction, length, StartInside::Report, mask, hits);
}

RayHit Physics::Ray(Vec2 from, Vec2 direction, float length, LayerMask mask) {
    RayHit hit;
    RayAll(from, direction, length, mask, {&hit, 1});
    return hit;
}

int Physics::LineAll(Vec2 from, Vec2 to, LayerMask mask, std::span<RayHit> hits) {
    return RayAll(from, to - from, (to - from).Length(), mask, hits);
}

RayHit Physics::Line(Vec2 from, Vec2 to, LayerMask mask, StartInside inside) {
    RayHit hit;
    FindAlongRay(from, to - from, (to - from).Length(), inside, mask, {&hit, 1});
    return hit;
}

int Physics::CastBox(Vec2 center, Vec2 size, Vec2 direction, float length, LayerMask mask, std::span<RayHit> hits) {
    Convex box = BoxOf({}, size);
    Way way{center, direction.Normalized(), length, &box};
    if (direction.Length() < NoWay || length < NoWay) {
        way.direction = {1, 0};
        way.length = 0;
    }
    return FindAlong(way, mask, hits);
}

int Physics::OverlapCircle(Vec2 center, float radius, LayerMask mask, std::span<Ref<Collider>> hits) {
    HitList found;
    FindOn(BoxAround(center, center, Vec2{1, 1} * (std::max(radius, 0.f) + Convex::Touch)), mask,
           [&](const ColliderEntry& entry) {
               auto isNear = [&](const Convex& piece) {
                   return piece.GapTo(center).distance <= radius + Convex::Touch;
               };
               if (radius > 0 ? std::any_of(entry.pieces.begin(), entry.pieces.end(), isNear)
                              : ContainsPoint(entry, center))
                   found.Add(entry);
           });
    return found.Write(hits);
}

int Physics::OverlapBox(Vec2 center, Vec2 size, LayerMask mask, std::span<Ref<Collider>> hits) {
    HitList found;
    Convex box = BoxOf(center, size);
    FindOn(BoxAround(center - size / 2, center + size / 2, {Convex::Touch, Convex::Touch}), mask,
           [&](const ColliderEntry& entry) {
               if (Touching({&box, 1}, entry.pieces)) found.Add(entry);
           });
    return found.Write(hits);
}

int Physics::Overlap(const Collider& probe, LayerMask mask, std::span<Ref<Collider>> hits) {
    if (!probe.IsEnabled() || probe.IsLocked() || !probe.Owner().IsActiveInHierarchy()) return 0;
    HitList found;
    const std::vector<Convex>& pieces = probe.PiecesNow();
    b2AABB box = probe.entry->box;
    FindOn(box, mask, [&](const ColliderEntry& entry) {
        if (entry.collider != &probe && Touching(pieces, entry.pieces)) found.Add(entry);
    });
    return found.Write(hits);
}

void Physics::IgnorePair(Collider* a, Collider* b, bool ignore) {
    if (a && b && a != b) ColliderIndex::Get().Ignore(*a, *b, ignore);
}

void Physics::SetRunning(bool running) { Simulation::Get().isRunning = running; }

bool Collider::IsTouching(LayerMask mask) const {
    constexpr float near = 0.02f;
    const std::vector<Convex>& pieces = PiecesNow();
    b2AABB box{entry->box.lowerBound - b2Vec2(near, near), entry->box.upperBound + b2Vec2(near, near)};
    bool isTouching = false;
    FindOn(box, mask, [&](const ColliderEntry& other) {
        isTouching = isTouching || (other.collider != this && Touching(pieces, other.pieces, near));
    });
    return isTouching;
}

}
