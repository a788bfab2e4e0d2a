#pragma once
#include "game/core/Engine.h"

class ZDDraggableObject;
struct GroundHit;

/// The way of a thing that no finger holds any more, down to where it lies.
namespace Falling {
/// It flies, or stays on the area below it, or falls.
void Begin(ZDDraggableObject& thing, GroundHit ground);
Routine Fall(ZDDraggableObject& thing);
/// It lies where it would land. A save forgets what it falls past, and what is shut now may be open for a moment as the
/// next game begins, and would catch it.
void Finish(ZDDraggableObject& thing);

/// Until it has landed, it falls past that.
void PassBy(ZDDraggableObject& thing, Collider& surface);
/// The same for what lies between two heights and behind the other thing.
bool PassBetween(ZDDraggableObject& thing, float start, float end, ZDDraggableObject& over);
void PassTo(ZDDraggableObject& thing, float end, ZDDraggableObject& over);  // from where it is
void PassNothing(ZDDraggableObject& thing);                                 // any more

// What the physics report of it.
void Touch(ZDDraggableObject& thing);
void Bounce(ZDDraggableObject& thing);
void Land(ZDDraggableObject& thing, const Collision& collision);
}
