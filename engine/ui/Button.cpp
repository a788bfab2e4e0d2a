#include "engine/ui/Button.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void Button::PointerClick(const PointerEvent&) {
    if (interactable && IsEnabled()) OnClick.Raise();
}

void Button::Describe(TypeBuilder<Button>& type) {
    type.Name("Engine", "Button");
    type.Base<Component, IPointerClick>();
    type.Field("interactable", &Button::interactable);
    type.Event("OnClick", &Button::OnClick);
}

static void Describe(TypeBuilder<IPointerDown>& type) { type.Name("Engine", "IPointerDown"); }
static void Describe(TypeBuilder<IPointerUp>& type) { type.Name("Engine", "IPointerUp"); }
static void Describe(TypeBuilder<IPointerExit>& type) { type.Name("Engine", "IPointerExit"); }
static void Describe(TypeBuilder<IPointerClick>& type) { type.Name("Engine", "IPointerClick"); }

}

template struct Registered<engine::Button>;
template struct Registered<engine::IPointerDown>;
template struct Registered<engine::IPointerUp>;
template struct Registered<engine::IPointerExit>;
template struct Registered<engine::IPointerClick>;
