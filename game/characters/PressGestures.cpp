#include "game/characters/PressGestures.h"
#include "engine/core/Clock.h"

void PressGestures::Begin() {
    holdNotMoved = 0;
    hadLongHold = false;
}

void PressGestures::Hold(ZDBehaviour& pressed, bool hasFingerMoved, const ZDBehaviour::Delegate& onHoldNotMoved) {
    if (hadLongHold || hasFingerMoved) return;
    holdNotMoved += Clock::FrameTime;
    if (holdNotMoved <= holdNotMoveTime) return;
    hadLongHold = true;
    onHoldNotMoved.Raise(&pressed);
}

void PressGestures::CountFirstTap() { lastClick = Clock::Now(); }

void PressGestures::Release(ZDBehaviour& pressed, bool hasFingerMoved, const ZDBehaviour::Delegate& onDoubleClick) {
    if (hadLongHold || hasFingerMoved) {
        lastClick = Never;
    } else if (Clock::Reached(lastClick + clickInterval)) {
        CountFirstTap();
    } else if (onDoubleClick.HasListeners()) {
        lastClick = Never;  // a third release does not pair with the second
        onDoubleClick.Raise(&pressed);
    }
}
