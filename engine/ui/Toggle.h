#pragma once
#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Widget.h"

namespace engine {

/// On or off, changed by a tap.
class Toggle : public Widget, public IPointerClick {
public:
    Event<bool> OnValueChanged;  // on a real change, by hand or by code
    Ref<SceneObject> mark;       // there while it is on

    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);

    void PointerClick(const PointerEvent& event) override;

protected:
    void Wake() override { Show(); }

private:
    bool isOn = false;

    void Show();

    static void Describe(TypeBuilder<Toggle>& type);
    friend TypeAccess;
};

}
