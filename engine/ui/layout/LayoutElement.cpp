#include "engine/ui/layout/LayoutElement.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void LayoutElement::Describe(TypeBuilder<LayoutElement>& type) {
    type.Name("Engine", "LayoutElement");
    type.Base<Component>();
    type.Field("preferredWidth", &LayoutElement::preferredWidth);
    type.Field("preferredHeight", &LayoutElement::preferredHeight);
}

}

template struct Registered<engine::LayoutElement>;
