#include "engine/ui/Button.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Button::PointerClick(const PointerEvent&) {
    if (interactable && IsEnabled()) OnClick.Raise();
}

void Button::Describe(TypeBuilder<Button>& type) {
    type.Name("Engine", "Button");
    type.Base<Component>();
    type.Field("interactable", &Button::interactable);
    type.Event("OnClick", &Button::OnClick);
}

}

template struct Registered<engine::Button>;
