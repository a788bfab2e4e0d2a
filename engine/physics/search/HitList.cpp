#include "engine/physics/search/HitList.h"
#include <algorithm>
#include "engine/physics/Collider.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/render/order/TreeOrder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

std::vector<HitList::Hit> HitList::found;

HitList::HitList() {
    found.clear();
    if (found.capacity() == 0) found.reserve(1024);
}

void HitList::Add(const ColliderEntry& entry, float distance, Vec2 point, Vec2 normal) {
    found.push_back({entry.collider, distance, 0, point, normal});
}

bool HitList::ComesFirst(const Hit& a, const Hit& b) {
    if (a.distance != b.distance) return a.distance < b.distance;
    if (a.drawn != b.drawn) return a.drawn > b.drawn;
    const SceneObject &objectA = a.collider->Owner(), &objectB = b.collider->Owner();
    if (&objectA != &objectB) return ComesBefore(objectB, objectA);
    for (const Component* component : objectA.Components())
        if (component == a.collider || component == b.collider)
            return component == a.collider && a.collider != b.collider;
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
    for (size_t i = 0; i < count; ++i)
        hits[i] = {found[i].collider, found[i].point, found[i].normal, found[i].distance};
    return static_cast<int>(count);
}

int HitList::Write(std::span<Ref<Collider>> hits) {
    size_t count = Sort(hits.size());
    for (size_t i = 0; i < count; ++i) hits[i] = found[i].collider;
    return static_cast<int>(count);
}

}
