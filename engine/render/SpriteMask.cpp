#include "engine/render/SpriteMask.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"

namespace engine {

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
