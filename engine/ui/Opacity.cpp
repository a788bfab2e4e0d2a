#include "engine/ui/Opacity.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

namespace engine {

void Opacity::Surround(Surroundings& element) const {
    if (IsEnabled()) element.opacity *= std::clamp(alpha, 0.f, 1.f);
}

void Opacity::Describe(TypeBuilder<Opacity>& type) {
    type.Name("Engine", "Opacity");
    type.Base<Component, ISurround>();
    type.Field("alpha", &Opacity::alpha);
}

}

template struct Registered<engine::Opacity>;
