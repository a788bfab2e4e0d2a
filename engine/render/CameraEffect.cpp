#include "engine/render/CameraEffect.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void CameraEffect::Describe(TypeBuilder<CameraEffect>& type) {
    type.Name("Engine", "CameraEffect");
    type.Base<Component>();
}

}

template struct Registered<engine::CameraEffect>;
