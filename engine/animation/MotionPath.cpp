#include "engine/animation/MotionPath.h"
#include <algorithm>

namespace engine {

namespace {
constexpr int piecesPerPoint = 20;
}

MotionPath::MotionPath(std::vector<Vec3> through) : points(std::move(through)), lengths{0} {
    const size_t pieces = (points.size() - 1) * piecesPerPoint;
    Vec3 last = points.front();
    for (size_t i = 1; i <= pieces; ++i) {
        const Vec3 next = Curve(static_cast<float>(i) / piecesPerPoint);
        lengths.push_back(lengths.back() + (next - last).Length());
        last = next;
    }
}

Vec3 MotionPath::At(float share) const {
    const float way = share * Length();
    const auto next = std::upper_bound(lengths.begin(), lengths.end() - 1, way);
    if (next == lengths.begin()) return points.front();
    const float piece = *next - next[-1], part = piece > 0 ? (way - next[-1]) / piece : 0;
    return Curve((static_cast<float>(next - lengths.begin() - 1) + part) / piecesPerPoint);
}

Vec3 MotionPath::Curve(float place) const {
    const int last = static_cast<int>(points.size()) - 1;
    const int i = std::clamp(static_cast<int>(place), 0, std::max(0, last - 1));
    auto point = [&](int n) {  // beyond the ends it goes straight on
        if (n < 0) return points[0] * 2 - points[std::min(1, last)];
        if (n > last) return points[static_cast<size_t>(last)] * 2 - points[static_cast<size_t>(std::max(0, last - 1))];
        return points[static_cast<size_t>(n)];
    };
    const Vec3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
    const float t = place - static_cast<float>(i);
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) / 2;
}

}
