#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Tells the gestures in the presses on a doll or a pet: a finger that rests there for long, and a double tap. One that
/// has moved carries, and makes neither.
class PressGestures {
public:
    static constexpr float clickInterval = 0.5f;     // between the two releases of a double tap
    static constexpr float holdNotMoveTime = 0.75f;  // of resting, for a long hold

    void Begin();
    // Each frame; raises once in a press.
    void Hold(ZDBehaviour& pressed, bool hasFingerMoved, const ZDBehaviour::Delegate& onHoldNotMoved);
    void Release(ZDBehaviour& pressed, bool hasFingerMoved, const ZDBehaviour::Delegate& onDoubleClick);
    void CountFirstTap();  // for a release that completes no double tap

private:
    static constexpr double Never = -9999;

    double lastClick = Never;
    float holdNotMoved = 0;
    bool hadLongHold = false;  // in this press
};
