#pragma once
#include "engine/core/fwd.h"
#include "game/core/Engine.h"

class ISensitive;
class ZDDraggableObject;
class ZDSocket;

/// What things and places are to each other. Which place gets a thing: see `Goal`.
namespace RightPlace {
bool IsHand(const ZDSocket& socket);
bool IsBed(const ZDSocket& socket);
bool IsDollOrPet(const ZDDraggableObject& thing);
bool IsLiving(const ZDDraggableObject& thing);  // also a wild animal, but no toy, though that may have a mouth
bool IsOfDollOrPet(const Component& part);      // such as a mouth, but not of what lies in a hand
bool IsOfTheLiving(const ISensitive& region);   // by its kind: also the hand of a mannequin
bool IsMeantFor(const ZDDraggableObject& thing, const ISensitive& region);  // to lie in it, or to be used there
bool IsUsedOn(const ZDDraggableObject& thing, const ISensitive& region);    // which only notices it, as a mouth does
bool HasRoomFor(const ISensitive& region, const ZDDraggableObject& thing);  // or somebody who wants it
bool IsAsleep(const ZDDraggableObject& one);
}
