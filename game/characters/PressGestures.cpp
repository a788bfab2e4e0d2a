#include "game/characters/PressGestures.h"
#include <utility>
#include "engine/core/Clock.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"

void PressGestures::Begin(ZDBehaviour& pressed, ZDDraggableObject& body, const ZDBehaviour::Delegate& onHoldNotMoved) {
    hadLongHold = false;
    body.StopRoutine(resting);
    resting = body.StartRoutine(YRest(body, this, &pressed, &onHoldNotMoved));
}

Routine PressGestures::YRest(ZDDraggableObject& body, PressGestures* gestures, ZDBehaviour* pressed,
                             const ZDBehaviour::Delegate* onHoldNotMoved) {
    for (float time = 0; time <= holdNotMoveTime; time += Clock::FrameTime) {
        co_await NextFrame();
        if (!body.IsPressed()) co_return;
    }
    gestures->hadLongHold = true;
    onHoldNotMoved->Raise(pressed);
}

void PressGestures::Tap(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onDoubleClick) {
    if (std::exchange(hadLongHold, false)) {
        lastClick = Never;
    } else if (Clock::Reached(lastClick + clickInterval)) {
        lastClick = Clock::Now();
    } else if (onDoubleClick.HasListeners()) {
        lastClick = Never;  // a third tap does not pair with the second
        onDoubleClick.Raise(&pressed);
    }
}
