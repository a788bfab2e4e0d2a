#pragma once
#include "game/core/Engine.h"

class ZDDraggableObject;

/// Where toys drive that go by themselves.
class Road {
public:
    /// The floor area in which the toy was let go, or at whose front edge. None when it fell from higher up.
    static Ref<PolygonCollider> Under(ZDDraggableObject& toy);
};
