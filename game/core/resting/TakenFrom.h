#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What held a thing that a finger has taken: a socket, a board, or a part of what gave it, as a bucket its catch. Let
/// go there, it is in that again as it was, whatever that refuses to others; unless that is shut or has gone on, or
/// something else has come there.
namespace TakenFrom {
void Note(ZDDraggableObject& thing);  // when a finger lifts it

/// By now the thing may have turned, folded up or come to the finger: its own place tells nothing.
bool IsFingerBack(const ZDDraggableObject& thing, Vec2 finger);
bool IsBack(const ZDDraggableObject& thing, Vec2 finger);  // and it lay there, as a gift has not

/// What held it, if that gets it back when the finger lets go of it now.
Ref<Transform> HolderAt(ZDDraggableObject& thing, Vec2 finger);
bool HangsNear(ZDDraggableObject& thing);  // the hook on which it hung alone, and which a finger misses a little
bool PutBack(ZDDraggableObject& thing);    // on the board or hook, unless that is gone
}
