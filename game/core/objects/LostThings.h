#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What a child has put down can be taken up again: nothing gets lost behind, below or beside a room.
namespace LostThings {
/// Where it lies it can hardly be seen, or a finger gets what stands in front of it. What can be carried aside does
/// not count. For a thing in view: it looks at the pictures.
bool IsHidden(ZDDraggableObject& thing);
bool IsOutOfReach(ZDDraggableObject& thing);  // nowhere on its picture a finger gets it; in any room

/// Of 25 spots on its picture, those where a finger gets it: if it lay so far to the right, and something were away.
std::vector<Vec2> SpotsForFinger(ZDDraggableObject& thing, float way, const Component* without = nullptr);

/// Some of it is seen below the tip of the finger, but for what the finger holds.
bool IsSeenAt(Vec2 finger, ZDDraggableObject& thing, const ZDDraggableObject& held);

bool IsOutOfWorld(ZDDraggableObject& thing);  // and falls or floats for ever
void BringBack(ZDDraggableObject& thing);     // to its start
void BringAllBack();                          // what saves hold of the lost ones; after each load

/// What flies or slides to the end of its room stops where all of it is seen.
void KeepInRoom(ZDDraggableObject& thing);
}
