#include "engine/render/order/DrawOrder.h"
#include <algorithm>
#include <cmath>
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingTree.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

void DrawOrder::Refresh() { SortingTree::Get().Refresh(); }

int DrawOrder::NumberOf(const Sortable& sortable) {
    SortingTree::Get().Refresh();
    return sortable.sorted ? sortable.sorted->number : -1;
}

int DrawOrder::LastNumberOf(const SceneObject& object) {
    for (const Transform* place = &object.Place(); place; place = place->Parent())
        for (SortedPlace* p = SortingTree::Get().FirstOn(place->Owner()); p; p = p->NextOnObject())
            if (p->number >= 0) return p->number;
    return -1;
}

void DrawOrder::Sort(std::vector<Ref<Renderer>>& renderers) {
    SortingTree::Get().Refresh();
    std::ranges::stable_sort(renderers, {},
                             [](const Ref<Renderer>& r) { return r && r->sorted ? r->sorted->number : -1; });
}

const Sortable* DrawOrder::PartBeside(const Renderer& renderer, const SceneObject& object) {
    return renderer.sorted ? renderer.sorted->PartIn(SortingTree::Get().GroupAt(object)) : nullptr;
}

DrawOrder::Standing DrawOrder::Standing::Of(const Renderer& renderer) {
    Standing standing{renderer.Owner().Layer(), {}, {INFINITY, INFINITY}};
    if (&TypeOf(renderer) != &TypeOf<SpriteRenderer>()) return standing;
    const Matrix& place = renderer.Place().World();
    standing.at = {place.at.x, place.at.y};
    standing.scale = {std::fabs(place.x.x) + std::fabs(place.y.x), std::fabs(place.x.y) + std::fabs(place.y.y)};
    return standing;
}

DrawOrder::Sight::Sight(Vec2 middle, Vec2 half)
    : middle(middle), half{std::fabs(half.x), std::fabs(half.y)},
      reach(std::max(Sprite::FarthestReach().x, Sprite::FarthestReach().y)) {}

bool DrawOrder::Entry::IsShownBy(const Camera& camera) const { return !sheet || sheet->IsShownBy(camera); }

std::span<const DrawOrder::Entry> DrawOrder::Room() {
    SortingTree::Get().Refresh();
    return SortingTree::Get().Room();
}

std::span<const DrawOrder::Entry> DrawOrder::Overlay() {
    SortingTree::Get().Refresh();
    return SortingTree::Get().Overlay();
}

}
