#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDPlacementCollider;
struct GroundHit;

/// What a thing will lie on that no finger holds any more.
namespace Ground {
/// Out of a thick surface it is lifted first, and from below the floor onto that. None for a doll over the menu.
/// What a finger lets go also comes back into the room, and from the painted front of a table onto that.
GroundHit Below(ZDDraggableObject& thing, bool isLetGo);

/// The surface, or the next one below on which a child finds it again, and all that lies behind it: not behind a closed
/// curtain, nor on the face of who sleeps in that bed. What a finger has let go at a full table may lie on a seat
/// there.
GroundHit WhereFound(ZDDraggableObject& thing, GroundHit ground, bool isLetGo);

/// The shelf on which it would stay if that finger let go of it now. None: it would come to the floor.
Ref<ZDPlacementCollider> ShelfFor(ZDDraggableObject& held, Vec2 finger);

/// What lies on a shelf or bed falls from there to the front, unless it finds room as if it were let go there only now.
void LeaveShelf(ZDDraggableObject& thing);

/// Let go above another thing, it shall land where that one stands, not on a shelf in between.
bool LandsBesideOther(ZDDraggableObject& thing, GroundHit& ground);
}
