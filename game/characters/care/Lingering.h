#pragma once
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// Whether somebody is meant who has a bottle over the head. What is only carried past does nothing to them.
class Lingering {
public:
    bool IsEnough(ZDDraggableObject& bottle);  // asked while it is held there

private:
    Vec2 place;  // where it has begun to rest
};
