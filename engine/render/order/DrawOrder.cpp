#include "engine/render/order/DrawOrder.h"
#include <algorithm>
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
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

bool DrawOrder::Entry::IsShownBy(const Camera& camera) const { return !sheet || sheet->IsShownBy(camera); }

std::span<const DrawOrder::Entry> DrawOrder::Room() {
    SortingTree::Get().Refresh();
    return SortingTree::Get().Room();
}

std::span<const DrawOrder::Entry> DrawOrder::Overlay() {
    SortingTree::Get().Refresh();
    return SortingTree::Get().Overlay();
}

void DrawOrder::FindInView(std::vector<const Entry*>& found, LayerMask layers, Vec2 middle, Vec2 half) {
    SortingTree::Get().Refresh();
    SortingTree::Get().FindInView(found, layers, middle, half);
}

}
