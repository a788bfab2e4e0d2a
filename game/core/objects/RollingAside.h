#pragma once

class ZDDraggableObject;

/// What is let go at one spot again and again, as at the end of a room or before a doll's feet, would lie in a heap,
/// and nobody found the lower things any more. So what comes to lie on another thing rolls aside, to the nearest spot
/// where both can be seen.
namespace RollingAside {
/// How far it has to go along what it lies on; 0 where it may stay, and where no spot is free.
float WayFor(ZDDraggableObject& thing);
}
