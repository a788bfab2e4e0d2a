#include "game/core/objects/PaintedSpot.h"
#include "engine/core/TypeBuilder.h"

bool PaintedSpot::PointerHold(Vec2, int finger, int) {
    SlideIfMoved(finger);
    return false;
}

void PaintedSpot::Describe(TypeBuilder<PaintedSpot>& type) {
    type.Name("Game", "PaintedSpot");
    type.Base<ZDClickableObject>();
}
template struct Registered<PaintedSpot>;
