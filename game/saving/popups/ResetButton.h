#pragma once
#include "game/saving/popups/LongPressButton.h"

/// Puts every location back as it was on the first day. A long press leads to a gate for grown-ups, and that one to
/// `Reset`.
class ResetButton : public LongPressButton {
public:
    void Reset();

protected:
    void Wake() override;
    void LateUpdate() override;
    void OnDisabled() override;

private:
    Ref<Transform> bar;  // grows to its full width while the button is held
    bool isHeld = false;

    void Press(Object*) { isHeld = true; }
    void Release(Object*) { isHeld = false; }

    static void Describe(TypeBuilder<ResetButton>& type);
    friend TypeAccess;
};
