#include "game/characters/care/Lingering.h"
#include "game/core/objects/ZDDraggableObject.h"

bool Lingering::IsEnough(ZDDraggableObject& bottle) {
    constexpr float Seconds = 0.4f, Tremble = 0.34f;  // as far as the finger of a child trembles at rest
    if ((bottle.WorldPosition() - place).Length() > Tremble) {
        place = bottle.WorldPosition();
        bottle.ResetHoverTime();
    }
    return bottle.TimeHoverSocket() >= Seconds;
}
