#pragma once

class ZDDraggableObject;

/// What a child has put down can be taken up again: nothing gets lost behind, below or beside a room.
namespace LostThings {
bool IsOutOfWorld(ZDDraggableObject& thing);  // and falls or floats for ever
void BringBack(ZDDraggableObject& thing);     // to its start
/// What saves hold of the lost ones. What has newly come to the rooms may hide a thing. Else that stays where a child
/// left a bit of it seen.
void BringAllBack(bool haveThingsCome);

/// What flies or slides to the end of its room stops where all of it is seen.
void KeepInRoom(ZDDraggableObject& thing);
}
