#pragma once
#include <span>
#include <vector>
#include "engine/physics/Physics.h"
#include "engine/physics/search/ColliderEntry.h"

namespace engine {

/// Collects what a query finds and hands it out in the order that all of them promise: by distance, then
/// what is drawn in front, then the later in the tree, then by component.
class HitList {
public:
    HitList();  // only one lives at a time: they share their memory

    void Add(const ColliderEntry& entry, float distance = 0, Vec2 point = {}, Vec2 normal = {});

    int Write(std::span<RayHit> hits);
    int Write(std::span<Ref<Collider>> hits);

private:
    struct Hit {
        Collider* collider;
        float distance;
        int drawn;  // greater is in front
        Vec2 point, normal;
    };
    static std::vector<Hit> found;

    static bool ComesFirst(const Hit& a, const Hit& b);
    static size_t Sort(size_t wanted);
};

}
