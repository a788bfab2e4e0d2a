#include "engine/ui/Button.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Button::PointerClick(const PointerEvent&) {
    if (interactable) OnClick.Raise();
}

void Button::Describe(TypeBuilder<Button>& type) {
    type.Name("Engine", "Button");
    type.Base<Widget>();
    type.Event("OnClick", &Button::OnClick);
}

}

template struct Registered<engine::Button>;
