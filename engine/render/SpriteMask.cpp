#include "engine/render/SpriteMask.h"
#include <tuple>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

static std::vector<const SpriteMask*> enabledMasks;

void SpriteMask::OnEnabled() { enabledMasks.push_back(this); }
void SpriteMask::OnDisabled() { std::erase(enabledMasks, this); }

void SpriteMask::FindAll(const Renderer& renderer, std::vector<const SpriteMask*>& masks) {
    masks.clear();
    for (const SpriteMask* mask : enabledMasks)
        if (mask->Reaches(renderer)) masks.push_back(mask);
}

bool SpriteMask::Reaches(const Renderer& renderer) const {
    const Sortable* part = DrawOrder::PartBeside(renderer, Owner());
    if (!part || !customRange) return part;
    std::tuple place{int{part->sortingLayer}, int{part->sortingOrder}};
    return place > std::tuple{backSortingLayer, backSortingOrder} &&
           place <= std::tuple{frontSortingLayer, frontSortingOrder};
}

void SpriteMask::Describe(TypeBuilder<SpriteMask>& type) {
    type.Name("Engine", "SpriteMask");
    type.Base<Component>();
    type.Field("alphaCutoff", &SpriteMask::alphaCutoff);
    type.Field("customRange", &SpriteMask::customRange);
    type.Field("frontSortingLayer", &SpriteMask::frontSortingLayer);
    type.Field("frontSortingOrder", &SpriteMask::frontSortingOrder);
    type.Field("backSortingLayer", &SpriteMask::backSortingLayer);
    type.Field("backSortingOrder", &SpriteMask::backSortingOrder);
    type.Field("sprite", &SpriteMask::sprite);
}

}

template struct Registered<engine::SpriteMask>;
