#include "engine/core/math/Rect.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Describe(TypeBuilder<Rect>& type) {
    type.Name("Engine", "Rect");
    type.Field("x", &Rect::x);
    type.Field("y", &Rect::y);
    type.Field("width", &Rect::width);
    type.Field("height", &Rect::height);
}

}

template struct Registered<engine::Rect>;
