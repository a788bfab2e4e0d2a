#include "engine/ui/Toggle.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Toggle::PointerClick(const PointerEvent&) {
    if (interactable) SetIsOn(!isOn);
}

void Toggle::SetIsOn(bool value) {
    if (value == isOn) return;
    isOn = value;
    Show();
    if (Owner().InScene()) OnValueChanged.Raise(isOn);
}

void Toggle::Show() {
    if (mark) mark->SetActive(isOn);
}

void Toggle::Describe(TypeBuilder<Toggle>& type) {
    type.Name("Engine", "Toggle");
    type.Base<Widget>();
    type.Property("isOn", &Toggle::IsOn, &Toggle::SetIsOn);
    type.Field("mark", &Toggle::mark);
    type.Event("OnValueChanged", &Toggle::OnValueChanged);
}

}

template struct Registered<engine::Toggle>;
