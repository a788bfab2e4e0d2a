#include "engine/render/LineRenderer.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/gl/Batch.h"

namespace engine {

void LineRenderer::SetWidth(float start, float end) {
    widthMultiplier = 1;
    widthCurve.keys = {{.time = 0, .value = start, .inTangent = end - start, .outTangent = end - start},
                       {.time = 1, .value = end, .inTangent = end - start, .outTangent = end - start}};
}

namespace {
struct LinePoint {
    Vec2 place;
    float way;  // from the start
};
}

/// The points without repeats, closed when it is a loop.
static void CollectLine(const LineRenderer& line, std::vector<LinePoint>& way) {
    way.clear();
    auto add = [&](Vec2 point) {
        float step = way.empty() ? 0 : (point - way.back().place).Length();
        if (way.empty() || step > 0) way.push_back({point, way.empty() ? 0 : way.back().way + step});
    };
    for (const Vec3& point : line.points) add(point);
    if (line.loop && !way.empty()) add(way.front().place);
}

/// Half a unit of width to the left at this point, longer in corners, so that both edges run on.
static Vec2 AcrossLine(const std::vector<LinePoint>& way, size_t i, bool isClosed) {
    size_t last = way.size() - 1;
    auto left = [&](size_t from) {
        Vec2 along = (way[from + 1].place - way[from].place).Normalized();
        return Vec2{-along.y, along.x};
    };
    bool isEnd = i == 0 || i == last;
    Vec2 before = left(i > 0 ? i - 1 : isClosed ? last - 1 : 0), after = left(i < last ? i : isClosed ? 0 : last - 1);
    if (isEnd && !isClosed) return (i ? before : after) / 2;
    Vec2 middle = (before + after).Normalized();
    float share = middle.x * after.x + middle.y * after.y;
    return middle / (2 * std::max(share, 0.4f));  // a sharp corner is cut off
}

void LineRenderer::Draw(Batch& batch) const {
    if (points.size() < 2) return;
    static std::vector<LinePoint> way;
    CollectLine(*this, way);
    if (way.size() < 2) return;
    if (useWorldSpace) batch.GoToWorld();

    const Texture* texture = sharedMaterial ? sharedMaterial->Picture().texture.Get() : nullptr;
    float length = way.back().way;
    bool isClosed = loop && way.size() > 2;
    auto width = [&](float part) { return widthMultiplier * (widthCurve.keys.empty() ? 1 : widthCurve.At(part)); };
    auto mix = [](auto from, auto to, float t) { return from + (to - from) * t; };
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        Vec2 acrossA = AcrossLine(way, i, isClosed), acrossB = AcrossLine(way, i + 1, isClosed);
        float from = way[i].way / length, to = way[i + 1].way / length;
        // A quad has one colour and straight edges, so what changes on the way takes several.
        int pieces = endColor || widthCurve.keys.size() > 2 ? static_cast<int>(std::ceil((to - from) * 32)) : 1;
        for (int piece = 0; piece < pieces; ++piece) {
            float a = static_cast<float>(piece) / static_cast<float>(pieces),
                  b = static_cast<float>(piece + 1) / static_cast<float>(pieces);
            float partA = mix(from, to, a), partB = mix(from, to, b), t = (partA + partB) / 2;
            Vec2 placeA = mix(way[i].place, way[i + 1].place, a), placeB = mix(way[i].place, way[i + 1].place, b);
            Vec2 sideA = mix(acrossA, acrossB, a) * width(partA), sideB = mix(acrossA, acrossB, b) * width(partB);
            Color color = mix(startColor, endColor.value_or(startColor), t);
            batch.Quad({placeA - sideA, placeB - sideB, placeA + sideA, placeB + sideB},
                       {{partA, 0}, {partB, 0}, {partA, 1}, {partB, 1}}, texture, color);
        }
    }
}

void LineRenderer::Describe(TypeBuilder<LineRenderer>& type) {
    type.Name("Engine", "LineRenderer");
    type.Base<Renderer>();
    type.Field("shadowCastingMode", &LineRenderer::shadowCastingMode);
    type.Field("receiveShadows", &LineRenderer::receiveShadows);
    type.Field("allowOcclusion", &LineRenderer::allowOcclusion);
    type.Field("motionVectorMode", &LineRenderer::motionVectorMode);
    type.Field("points", &LineRenderer::points);
    type.Field("useWorldSpace", &LineRenderer::useWorldSpace);
    type.Field("loop", &LineRenderer::loop);
    type.Field("widthMultiplier", &LineRenderer::widthMultiplier);
    type.Field("startColor", &LineRenderer::startColor);
    type.Field("endColor", &LineRenderer::endColor);
    type.Field("cornerVertices", &LineRenderer::cornerVertices);
    type.Field("capVertices", &LineRenderer::capVertices);
    type.Field("alignment", &LineRenderer::alignment);
    type.Field("textureMode", &LineRenderer::textureMode);
    type.Field("generateLightingData", &LineRenderer::generateLightingData);
    type.Field("lightProbeUsage", &LineRenderer::lightProbeUsage);
    type.Field("reflectionProbeUsage", &LineRenderer::reflectionProbeUsage);
    type.Field("widthCurve", &LineRenderer::widthCurve);
}

}

template struct Registered<engine::LineRenderer>;
