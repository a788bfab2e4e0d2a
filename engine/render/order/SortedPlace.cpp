#include "engine/render/order/SortedPlace.h"
#include <algorithm>
#include <bit>
#include <cmath>
#include <utility>
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

Standing Standing::Of(const Renderer& renderer) {
    Standing standing{renderer.Owner().Layer(), {}, {INFINITY, INFINITY}};
    if (&TypeOf(renderer) != &TypeOf<SpriteRenderer>()) return standing;
    const Matrix& place = renderer.Place().World();
    standing.at = {place.at.x, place.at.y};
    standing.scale = {std::fabs(place.x.x) + std::fabs(place.y.x), std::fabs(place.x.y) + std::fabs(place.y.y)};
    return standing;
}

const Sortable* SortedPlace::PartIn(const SortedPlace* outer) const {
    const SortedPlace* part = this;
    while (part->group && part->group != outer) part = part->group;
    return part->group ? part->owner : nullptr;
}

uint64_t SortedPlace::KeyInRoom() const {
    if (group->kind == Kind::Sheet || group->kind == Kind::Overlay) return 0;  // only the tree order counts there
    auto layer = static_cast<uint64_t>(std::clamp<int>(owner->sortingLayer, 0, 63));
    auto order = static_cast<uint64_t>(std::clamp<int>(owner->sortingOrder, -(1 << 25), (1 << 25) - 1) + (1 << 25));
    uint32_t z = std::bit_cast<uint32_t>(owner->Place().World().at.z + 0.f);  // adding 0 turns -0 into 0
    uint32_t nearness = z >> 31 ? z : ~z & 0x7fffffff;                        // an integer that grows as z falls
    return layer << 58 | order << 32 | nearness;
}

uint64_t SortedPlace::KeyInOverlay() const {
    return static_cast<uint64_t>(owner->sortingOrder + (1ll << 31)) << 32 | static_cast<uint32_t>(owner->Id());
}

void SortedPlace::LeaveGroup() {
    if (!group) return;
    group->content[indexInGroup] = nullptr;
    group->hasHoles = true;
    group = nullptr;
}

void SortedPlace::CloseHoles() {
    if (std::exchange(hasHoles, false)) std::erase(content, nullptr);
}

}
