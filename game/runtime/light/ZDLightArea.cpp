#include "game/runtime/light/ZDLightArea.h"
#include <algorithm>
#include <limits>
#include <numeric>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Assets.h"
#include "game/runtime/light/ZDLight.h"

static float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

static bool IsInTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c) {
    return Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0 && Cross(b - a, p - a) >= 0;
}

/// Cuts off one ear after the other.
std::vector<int> ZDLightArea::Triangulator::Triangulate() const {
    const auto& points = m_points;
    int left = static_cast<int>(points.size());
    if (left < 3) return {};

    float area = 0;
    for (int q = 0, p = left - 1; q < left; p = q++) area += Cross(points[p], points[q]);
    std::vector<int> corners(left), triangles;
    std::iota(corners.begin(), corners.end(), 0);
    if (!(area > 0)) std::ranges::reverse(corners);

    auto at = [&](int i) { return points[corners[i]]; };
    auto isEar = [&](int u, int v, int w) {
        Vec2 a = at(u), b = at(v), c = at(w);
        if (!(Cross(b - a, c - a) >= std::numeric_limits<float>::min())) return false;
        for (int p = 0; p < left; ++p)
            if (p != u && p != v && p != w && IsInTriangle(at(p), a, b, c)) return false;
        return true;
    };
    for (int tries = 2 * left, v = left - 1; left > 2;) {
        if (tries-- <= 0) return triangles;  // the outline crosses itself
        int u = v < left ? v : 0;
        v = u + 1 < left ? u + 1 : 0;
        int w = v + 1 < left ? v + 1 : 0;
        if (!isEar(u, v, w)) continue;
        triangles.insert(triangles.end(), {corners[u], corners[v], corners[w]});
        corners.erase(corners.begin() + v);
        tries = 2 * --left;
    }
    std::ranges::reverse(triangles);
    return triangles;
}

void ZDLightArea::Wake() {
    Owner().isStatic = true;
    if (meshRenderer) return;  // it comes out of a save, where its mesh was, too
    Ref<PolygonCollider> collider = Owner().Get<PolygonCollider>();
    if (!collider) return Log::Error("No polygon to build a mesh!", &Owner());

    auto& mesh = static_cast<Mesh&>(Assets::Create(TypeOf<Mesh>()));
    if (!collider->Paths().empty()) {
        const std::vector<Vec2>& outline = collider->Paths().front();
        for (Vec2 point : outline) mesh.points.push_back({point, 0});
        mesh.triangles = Triangulator{outline}.Triangulate();
    }
    Assets::Finish(mesh);
    meshRenderer = &Owner().Add<MeshRenderer>();
    meshRenderer->mesh = &mesh;
    meshRenderer->sharedMaterial = material;
    SetValue(value);
    Destroy(collider);
}

void ZDLightArea::SetValue(float level) {
    value = level;
    if (meshRenderer) meshRenderer->OwnMaterial().SetColor(Material::Property("_Color"), GetColor());
}

Color ZDLightArea::GetColor() const {
    float t = value > 0 ? std::min(value, 1.f) : 0;
    constexpr Color full{ZDLight::Full, ZDLight::Full, ZDLight::Full, 1};
    return darkColor + (full - darkColor) * t;
}

void ZDLightArea::Describe(TypeBuilder<ZDLightArea>& type) {
    type.Name("Game", "ZDLightArea");
    type.Base<ZDBehaviour>();
    type.Field("material", &ZDLightArea::material);
    type.Field("value", &ZDLightArea::value);
    type.Field("meshRenderer", &ZDLightArea::meshRenderer);
    type.Field("darkColor", &ZDLightArea::darkColor);
    type.Method("SetValue", &ZDLightArea::SetValue);
}
template struct Registered<ZDLightArea>;
