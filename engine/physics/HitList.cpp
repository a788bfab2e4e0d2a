#include "engine/physics/HitList.h"
#include <algorithm>
#include "engine/physics/Collider.h"
#include "engine/render/DrawOrder.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"

namespace engine {

__attribute__((weak)) int DrawOrder::LastNumberOf(const SceneObject&) { return -1; }       // until drawing is there

std::vector<HitList::Hit> HitList::found;

HitList::HitList() {
    found.clear();
    if (found.capacity() == 0) found.reserve(1024);
}

void HitList::Add(const ColliderEntry& entry, float distance, Vec2 point, Vec2 normal) {
    found.push_back({entry.collider, distance, 0, point, normal});
}

static int DepthInTree(const Transform* place) {
    int depth = 0;
    while ((place = place->Parent())) ++depth;
    return depth;
}

/// Whether a walk through all scenes meets `a` after `b`.
static bool IsLaterInTree(const Transform* a, const Transform* b) {
    int depthA = DepthInTree(a), depthB = DepthInTree(b);
    bool isDeeper = depthA > depthB;           // decides when one lies below the other
    for (; depthA > depthB; --depthA) a = a->Parent();
    for (; depthB > depthA; --depthB) b = b->Parent();
    if (a == b) return isDeeper;
    for (; a->Parent() != b->Parent(); a = a->Parent()) b = b->Parent();
    const Scene *sceneA = a->Owner().InScene(), *sceneB = b->Owner().InScene();
    if (a->Parent() || sceneA == sceneB) return a->Index() > b->Index();
    for (const Scene* scene : Scenes::Loaded())
        if (scene == sceneA || scene == sceneB) return scene == sceneB;
    return false;
}

bool HitList::ComesFirst(const Hit& a, const Hit& b) {
    if (a.distance != b.distance) return a.distance < b.distance;
    if (a.drawn != b.drawn) return a.drawn > b.drawn;
    const SceneObject &objectA = a.collider->Owner(), &objectB = b.collider->Owner();
    if (&objectA != &objectB) return IsLaterInTree(&objectA.Place(), &objectB.Place());
    for (const Component* component : objectA.Components())
        if (component == a.collider || component == b.collider) return component == a.collider && a.collider != b.collider;
    return false;
}

size_t HitList::Sort(size_t wanted) {
    wanted = std::min(wanted, found.size());
    if (found.size() > 1) {
        for (Hit& hit : found) hit.drawn = DrawOrder::LastNumberOf(hit.collider->Owner());
        std::partial_sort(found.begin(), found.begin() + static_cast<ptrdiff_t>(wanted), found.end(), ComesFirst);
    }
    return wanted;
}

int HitList::Write(std::span<RayHit> hits) {
    size_t count = Sort(hits.size());
    for (size_t i = 0; i < count; ++i) hits[i] = {found[i].collider, found[i].point, found[i].normal, found[i].distance};
    return static_cast<int>(count);
}

int HitList::Write(std::span<Ref<Collider>> hits) {
    size_t count = Sort(hits.size());
    for (size_t i = 0; i < count; ++i) hits[i] = found[i].collider;
    return static_cast<int>(count);
}

}
