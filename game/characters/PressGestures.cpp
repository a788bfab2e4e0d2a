#include "game/characters/PressGestures.h"
#include "engine/core/Clock.h"

void PressGestures::Begin(const ZDBehaviour& pressed) {
    holdNotMoved = 0;
    hadLongHold = false;
    startPosition = pressed.WorldPosition();
}

void PressGestures::Hold(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onHoldNotMoved) {
    if (hadLongHold) return;
    if (Vec2 way = pressed.WorldPosition() - startPosition; Dot(way, way) < 1e-10f) holdNotMoved += Clock::FrameTime;
    if (holdNotMoved <= holdNotMoveTime) return;
    holdNotMoved = 0;
    hadLongHold = true;
    onHoldNotMoved.Raise(&pressed);
}

void PressGestures::CountFirstTap() { lastClick = Clock::Now(); }

void PressGestures::CountTap(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onDoubleClick) {
    if (Clock::Reached(lastClick + clickInterval)) {
        CountFirstTap();
    } else if (onDoubleClick.HasListeners()) {
        lastClick = Never;  // a third release does not pair with the second
        onDoubleClick.Raise(&pressed);
    }
}
