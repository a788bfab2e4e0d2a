#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/physics/LayerMask.h"
#include "game/core/Engine.h"

/// Keeps a moving point inside the region that the colliders of the given layers cover.
namespace PolyNavigation {
/// Cuts a destination back to the region's edge. A way shorter than 0.15 is never cut.
RayHit GetLimitedDestinationInPolygon(Vec2 vDestiny, Vec2 vStart, LayerMask layer, bool draw);
/// The next place on the way to that edge; within `margin` of it the point slides along.
Vec2 GetSlidedDestinationInPolygon(Vec2 vStart, const RayHit& hit, float normalSpeed, float slideSpeed, float margin,
                                   LayerMask layer, bool draw);
}
