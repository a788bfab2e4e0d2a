#include "game/core/utilities/PolyNavigation.h"
#include <algorithm>
#include <array>
#include "engine/core/math/Color.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/DebugLine.h"

namespace {
constexpr int MostCrossings = 21;

bool IsWalkable(Vec2 point, LayerMask layer) {
    std::array<Ref<Collider>, 1> hit;
    return Physics::OverlapCircle(point, 0, layer, hit) > 0;
}

bool IsNoPoint(Vec2 point) { return Dot(point, point) < 1e-10f; }
}

RayHit PolyNavigation::GetLimitedDestinationInPolygon(Vec2 vDestiny, Vec2 vStart, LayerMask layer, bool draw) {
    Vec2 step = (vStart - vDestiny).Normalized() * 0.01f, place = vDestiny;
    RayHit result;
    std::vector<Vec2> crossings;
    while ((place - vStart).Length() > 0.01f && static_cast<int>(crossings.size()) < MostCrossings) {
        if ((vDestiny - vStart).Length() < 0.15f) break;
        RayHit hit = Physics::Line(place, vStart, layer, StartInside::Skip);
        if (!hit.collider) break;
        if (draw) DebugLine(place, hit.point, {0.2f * static_cast<float>(crossings.size()), 0, 0, 1});
        crossings.push_back(hit.point);
        result = hit;
        place = hit.point + step;
    }
    if (!crossings.empty()) {
        auto edge = std::find_if(crossings.rbegin(), crossings.rend(),
                                 [&](Vec2 crossing) { return !IsWalkable(crossing - step, layer); });
        result.point = edge == crossings.rend() ? vDestiny : *edge;
        if (draw && edge != crossings.rend()) DebugLine(*edge, place, {0, 1, 1, 0.3f});
    }
    if (IsNoPoint(result.point)) result.point = place;
    return result;
}

Vec2 PolyNavigation::GetSlidedDestinationInPolygon(Vec2 vStart, const RayHit& hit, float normalSpeed, float slideSpeed,
                                                   float margin, LayerMask layer, bool draw) {
    Vec2 way = hit.point - vStart, direction = way.Normalized();
    float part = std::clamp(normalSpeed, 0.f, 1.f);
    Vec2 move = way * part;
    if (way.Length() < margin && !IsNoPoint(hit.point)) {
        float cross = hit.normal.x * direction.y - hit.normal.y * direction.x;  // 0 when heading straight at the edge
        Vec2 tangent{-hit.normal.y, hit.normal.x};
        move = tangent * (part * cross * slideSpeed);
        if (draw) {
            DebugLine(hit.point, hit.point + hit.normal, {1, 0.92156863f, 0.015686275f, 1});
            DebugLine(vStart, vStart + tangent * (2 * cross), {0, 1, 0, 1});
        }
    }
    return IsWalkable(vStart + move, layer) ? vStart + move : vStart;
}
