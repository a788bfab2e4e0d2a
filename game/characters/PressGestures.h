#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// Tells the gestures in the presses on a doll or a pet: a finger that rests there for long, and a double tap. One that
/// has moved carries, and makes neither.
class PressGestures {
public:
    static constexpr float clickInterval = 0.5f;     // between the two taps of a double tap
    static constexpr float holdNotMoveTime = 0.75f;  // of resting, for a long hold

    void Begin(ZDBehaviour& pressed, ZDDraggableObject& body, const ZDBehaviour::Delegate& onHoldNotMoved);
    void Tap(ZDBehaviour& pressed, const ZDBehaviour::Delegate& onDoubleClick);

private:
    static constexpr double Never = -9999;

    double lastClick = Never;
    bool hadLongHold = false;  // in this press
    RoutineHandle resting;

    static Routine YRest(ZDDraggableObject& body, PressGestures* gestures, ZDBehaviour* pressed,
                         const ZDBehaviour::Delegate* onHoldNotMoved);
};
