#pragma once
#include "game/saving/popups/LongPressButton.h"

/// Puts every location back as it was on the first day, after a long press and the parental gate.
class ResetButton : public LongPressButton {
protected:
    void Wake() override;
    void LateUpdate() override;
    void OnDisabled() override;

private:
    Ref<Transform> bar;  // grows to its full width while the button is held
    bool isHeld = false;

    void Press(Object*) { isHeld = true; }
    void Release(Object*) { isHeld = false; }
    void AskGrownUp(Object*);

    static void Describe(TypeBuilder<ResetButton>& type);
    friend TypeAccess;
};
