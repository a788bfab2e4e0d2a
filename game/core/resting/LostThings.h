#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What a child has put down can be taken up again: nothing gets lost behind, below or beside a room.
namespace LostThings {
bool IsOutOfWorld(ZDDraggableObject& thing);                     // and falls or floats for ever
void BringBack(ZDDraggableObject& thing, bool toSocket = true);  // to its start, or before that
/// What saves hold of the lost ones. In the `fuller` rooms something may newly stand before a thing. Elsewhere that
/// stays where a child left a bit of it seen.
void BringAllBack(const std::vector<Ref<SceneObject>>& fuller);

/// What flies or slides to the end of its room stops where all of it is seen.
void KeepInRoom(ZDDraggableObject& thing);
}
