#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// How something that a lock kept out of sight comes into the room that is shown.
namespace Reveal {
Ref<EdgeCollider> FloorOfCurrentRoom();  // none in the start room, where nothing can be played with
Vec3 MiddleOfView(const EdgeCollider& floor, Vec3 offset);
void DropOn(EdgeCollider& floor, ZDDraggableObject& thing);  // from where it is
}
