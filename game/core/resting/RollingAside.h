#pragma once
#include <functional>
#include <optional>
#include <vector>
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDPlacementCollider;

/// What is let go at one spot again and again, as at the end of a room or before a doll's feet, would lie in a heap,
/// and nobody found the lower things any more. So what comes to lie on another thing rolls aside, to the nearest spot
/// where both can be seen.
namespace RollingAside {
/// It has come to lie there, or has something new behind it. As soon as it rests, it rolls.
void Begin(ZDDraggableObject& thing);

/// How far it has to go along what it lies on; 0 where it may stay, none where no spot is free.
std::optional<float> WayFor(ZDDraggableObject& thing);

/// What it lies on; none for what hangs, sits or is worn.
Ref<ZDPlacementCollider> SurfaceBelow(ZDDraggableObject& thing);
bool IsOnShelf(ZDDraggableObject& thing);  // or a bed or seat, from which it can fall to the front

/// All before a thing that a finger could take.
std::vector<ZDDraggableObject*> ThingsBefore(ZDDraggableObject& thing);

/// Something has come there by itself. What lies before or behind it rolls to where one sees both. Whoever stands
/// before it steps aside only for what a child awaits there, such as a gift: one tires of it where something grows all
/// day.
void MakeRoomFor(ZDDraggableObject& newcomer, bool isAwaited = false);

/// The shortest way to either side that is good, rather inward.
std::optional<float> NearestWay(float farthest, float inward, const std::function<bool(float)>& isGood,
                                float step = 0.25f);
}
