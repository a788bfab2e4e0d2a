#pragma once
#include "game/core/objects/ZDClickableObject.h"

/// A place on a wall that answers a tap and is still the wall: a finger that moves there slides the room at once, and
/// one that rests is answered when it is lifted.
class PaintedSpot : public ZDClickableObject {
public:
    static constexpr float SlideLength = 0.25f;  // a tapping finger trembles less far

    PaintedSpot() { actAsBackground = false; }  // it tells a slide by itself

    void PointerDown(Vec2 pos) override;
    void PointerUp(Vec2 pos) override;
    bool PointerHold(Vec2 pos, int index) override;
    void PointerDrag(Vec2 pos, Vec2 delta) override;

private:
    Vec2 pressedAt{};
    Vec2 way{};  // of the finger over the screen: the wall may still be gliding under it
    bool isSliding = false;

    static void Describe(TypeBuilder<PaintedSpot>& type);
    friend TypeAccess;
};
