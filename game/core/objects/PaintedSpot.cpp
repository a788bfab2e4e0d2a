#include "game/core/objects/PaintedSpot.h"
#include "engine/core/TypeBuilder.h"

void PaintedSpot::PointerDown(Vec2 pos) {
    pressedAt = pos;
    way = {};
    isSliding = false;
}

void PaintedSpot::PointerDrag(Vec2, Vec2 delta) {
    way += delta;
    isSliding = isSliding || way.Length() > SlideLength;
}

bool PaintedSpot::PointerHold(Vec2, int) { return false; }

void PaintedSpot::PointerUp(Vec2 pos) {
    if (isSliding || IsTooLate()) return;
    ZDClickableObject::PointerDown(pressedAt);
    ZDClickableObject::PointerUp(pos);
}

void PaintedSpot::Describe(TypeBuilder<PaintedSpot>& type) {
    type.Name("Game", "PaintedSpot");
    type.Base<ZDClickableObject>();
}
template struct Registered<PaintedSpot>;
