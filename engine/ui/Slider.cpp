#include "engine/ui/Slider.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

void Slider::SetValue(float wanted) {
    wanted = std::max(minimum, std::min(wanted, maximum));
    if (wanted == value) return;
    value = wanted;
    Show();
    if (Owner().InScene()) OnValueChanged.Raise(value);
}

void Slider::SetMinimum(float wanted) {
    minimum = wanted;
    SetValue(value);
    Show();
}

void Slider::SetMaximum(float wanted) {
    maximum = wanted;
    SetValue(value);
    Show();
}

void Slider::PointerDown(const PointerEvent& event) { PointerDrag(event); }

bool Slider::PointerDrag(const PointerEvent& event) {
    Ref<UIRectangle> rectangle = Owner().Get<UIRectangle>();
    Vec2 finger;
    if (!interactable || !rectangle->ToLocal(event.screen, finger)) return true;
    Rect area = rectangle->OwnRect();
    if (area.width > 0)
        SetValue(minimum + (maximum - minimum) * std::clamp((finger.x - area.x) / area.width, 0.f, 1.f));
    return true;
}

void Slider::Show() {
    float share = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (fill) fill->SetAnchorMax({share, fill->AnchorMax().y});
    if (handle) {
        handle->SetAnchorMin({share, handle->AnchorMin().y});
        handle->SetAnchorMax({share, handle->AnchorMax().y});
    }
}

void Slider::Describe(TypeBuilder<Slider>& type) {
    type.Name("Engine", "Slider");
    type.Base<Widget>();
    type.Requires<UIRectangle>();
    type.Property("maximum", &Slider::Maximum, &Slider::SetMaximum);
    type.Property("minimum", &Slider::Minimum, &Slider::SetMinimum);
    type.Property("value", &Slider::Value, &Slider::SetValue);
    type.Field("fill", &Slider::fill);
    type.Field("handle", &Slider::handle);
    type.Event("OnValueChanged", &Slider::OnValueChanged);
}

}

template struct Registered<engine::Slider>;
