#include "game/saving/popups/LongPressButton.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"

float LongPressButton::GetHoldTime() const { return static_cast<float>(Clock::Now() - time); }

void LongPressButton::PointerDown(const PointerEvent&) {
    time = Clock::Now();
    pressed = true;
    onPointerDown.Raise(this);
}

void LongPressButton::PointerUp(const PointerEvent&) {
    pressed = false;
    onPointerUp.Raise(this);
}

void LongPressButton::Update() {
    if (!pressed || GetHoldTime() <= triggerTime) return;
    pressed = false;
    onLongPress.Raise(this);
}

void LongPressButton::Describe(TypeBuilder<LongPressButton>& type) {
    type.Name("Game", "LongPressButton");
    type.Base<ZDBehaviour, IPointerDown, IPointerUp, IPointerExit>();
    type.Field("triggerTime", &LongPressButton::triggerTime);
    type.Event("onLongPress", &LongPressButton::onLongPress);
    type.Event("onPointerDown", &LongPressButton::onPointerDown);
    type.Event("onPointerUp", &LongPressButton::onPointerUp);
    type.Method("GetHoldTime", &LongPressButton::GetHoldTime);
    type.Method("GetProgress", &LongPressButton::GetProgress);
}
template struct Registered<LongPressButton>;
