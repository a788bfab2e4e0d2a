#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Tells the gestures in the presses on a doll or a pet: a long hold in which it does not move, and a double tap.
class PressGestures {
public:
    static constexpr float clickInterval = 0.3f;     // between the two releases of a double tap
    static constexpr float holdNotMoveTime = 0.75f;  // of holding still, for a long hold

    void Begin(const ZDBehaviour& pressed);
    void Hold(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onHoldNotMoved);  // each frame; raises once in a press
    void CountTap(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onDoubleClick);
    void CountFirstTap();  // for a release that completes no double tap

private:
    static constexpr double Never = -9999;

    double lastClick = Never;
    float holdNotMoved = 0;
    Vec2 startPosition{};
    bool hadLongHold = false;  // in this press
};
