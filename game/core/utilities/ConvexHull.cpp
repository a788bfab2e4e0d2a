#include "game/core/utilities/ConvexHull.h"
#include <algorithm>
#include <cmath>

float ConvexHull::AngleValue(float x1, float y1, float x2, float y2) {
    float dx = x2 - x1, dy = y2 - y1, length = std::abs(dx) + std::abs(dy);
    float value = length == 0 ? 40 : dy / length;
    if (dx < 0) value = 2 - value;
    else if (dy < 0) value += 4;
    return value * 90;
}

Rectangle ConvexHull::GetMinMaxBox(const std::vector<Vec2>&) { return {}; }

std::vector<Vec2> ConvexHull::HullCull(const std::vector<Vec2>& points) {
    Rectangle box = GetMinMaxBox(points);
    std::vector<Vec2> outside = points;
    std::erase_if(outside, [&](Vec2 point) {
        return std::abs(point.x - box.x) < box.width / 2 && std::abs(point.y - box.y) < box.height / 2;
    });
    return outside;
}

// Wraps a string around the points: from each one on to the next with the smallest turn.
std::vector<Vec2> ConvexHull::MakeConvexHull(const std::vector<Vec2>& points) {
    std::vector<Vec2> left = HullCull(points), hull;
    auto next =
        std::min_element(left.begin(), left.end(), [](Vec2 a, Vec2 b) { return a.y != b.y ? a.y < b.y : a.x < b.x; });
    for (float sweep = 0; next != left.end();) {
        hull.push_back(*next);
        left.erase(next);
        Vec2 last = hull.back();
        auto angleTo = [&](Vec2 point) { return AngleValue(last.x, last.y, point.x, point.y); };
        float best = 3600;
        next = left.end();
        for (auto point = left.begin(); point != left.end(); ++point)
            if (float angle = angleTo(*point); angle >= sweep && angle < best) {
                next = point;
                best = angle;
            }
        if (float closing = angleTo(hull.front()); sweep <= closing && closing <= best) break;
        sweep = best;
    }
    return hull;
}
