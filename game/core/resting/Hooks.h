#pragma once
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What has just been given mostly lies neither in a socket nor on a surface, but hangs in a part of what gave it: a
/// catch in its bucket, a gem in its cup. Let go before that, it hangs there again.
namespace Hooks {
void Note(ZDDraggableObject& thing);  // when a finger lifts it

/// False where it hung nowhere, or that has moved on or holds something else by now.
bool HangBack(ZDDraggableObject& thing);
}
