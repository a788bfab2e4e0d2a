#pragma once
#include "game/core/objects/ZDClickableObject.h"

/// A place on a wall that answers a tap and is still the wall: a finger that moves there slides the room at once, and
/// one that rests is answered when it is lifted.
class PaintedSpot : public ZDClickableObject {
public:
    bool PointerHold(Vec2 pos, int finger, int order) override;

private:
    static void Describe(TypeBuilder<PaintedSpot>& type);
    friend TypeAccess;
};
