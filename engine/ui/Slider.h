#pragma once
#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Widget.h"
#include "engine/ui/fwd.h"

namespace engine {

/// A number between two others, chosen by the finger's place along the rectangle.
class Slider : public Widget, public IPointerDown, public IPointerDrag {
public:
    Event<float> OnValueChanged;    // on a real change, by hand or by code
    Ref<UIRectangle> fill, handle;  // the first ends at the value's place, the second stands there

    float Value() const { return value; }
    void SetValue(float value);  // is clamped
    float Minimum() const { return minimum; }
    void SetMinimum(float value);
    float Maximum() const { return maximum; }
    void SetMaximum(float value);

    void PointerDown(const PointerEvent& event) override;
    bool PointerDrag(const PointerEvent& event) override;
    void PointerDragEnd(const PointerEvent&) override {}

protected:
    void Wake() override { Show(); }

private:
    float value = 0, minimum = 0, maximum = 1;

    void Show();

    static void Describe(TypeBuilder<Slider>& type);
    friend TypeAccess;
};

}
