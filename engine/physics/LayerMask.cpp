#include "engine/physics/LayerMask.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Describe(TypeBuilder<LayerMask>& type) {
    type.Name("Engine", "LayerMask");
    type.Field("bits", &LayerMask::bits);
}

}

template struct Registered<engine::LayerMask>;
