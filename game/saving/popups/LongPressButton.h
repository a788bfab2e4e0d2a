#pragma once
#include "engine/ui/PointerEvent.h"
#include "game/core/objects/ZDBehaviour.h"

/// A button that has to be held for a while, so that no child sets it off by chance.
class LongPressButton : public ZDBehaviour, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    Delegate onLongPress;  // once a press
    Delegate onPointerDown;
    Delegate onPointerUp;  // also when the finger slides off
    float triggerTime = 1;

    float GetHoldTime() const;
    float GetProgress() const { return GetHoldTime() / triggerTime; }  // goes on growing, also after the release

    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;
    void PointerExit(const PointerEvent& event) override { PointerUp(event); }

protected:
    void Update() override;
    void OnDisabled() override { pressed = false; }  // it would never hear of the release

private:
    bool pressed = false;
    double time = 0;  // of the press

    static void Describe(TypeBuilder<LongPressButton>& type);
    friend TypeAccess;
};
