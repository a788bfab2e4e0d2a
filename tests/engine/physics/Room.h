#pragma once
#include <initializer_list>
#include <ostream>
#include <string>
#include <vector>
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

inline std::ostream& operator<<(std::ostream& out, Vec2 v) { return out << "(" << v.x << ", " << v.y << ")"; }

namespace tests {

/// Things for one test; they are gone when it ends.
class Room {
public:
    SceneObject& root = SceneObject::Create("Room");

    Room() = default;
    Room(const Room&) = delete;
    ~Room() { DestroyNow(&root); }

    SceneObject& Object(Vec2 at, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Thing", parent ? parent : &root);
        object.Place().SetPosition({at, 0});
        return object;
    }
    BoxCollider& Box(Vec2 at, Vec2 size = {1, 1}, SceneObject* parent = nullptr) {
        auto& box = Object(at, parent).Add<BoxCollider>();
        box.SetSize(size);
        return box;
    }
    CircleCollider& Circle(Vec2 at, float radius) {
        auto& circle = Object(at).Add<CircleCollider>();
        circle.SetRadius(radius);
        return circle;
    }
    EdgeCollider& Edge(std::vector<Vec2> points, float edgeRadius = 0) {
        auto& edge = Object({}).Add<EdgeCollider>();
        edge.SetPoints(std::move(points));
        edge.SetEdgeRadius(edgeRadius);
        return edge;
    }
    EdgeCollider& Floor() { return Edge({{-10, -1.2f}, {10, -1.2f}}, 1.2f); }
    PolygonCollider& Polygon(std::vector<Vec2> outline) {
        auto& polygon = Object({}).Add<PolygonCollider>();
        polygon.SetPaths({std::move(outline)});
        return polygon;
    }
};

#define EXPECT_NEAR_VEC(a, b) EXPECT_LT(((a) - (b)).Length(), 1e-4f) << (a) << " instead of " << (b)

}
}
