#pragma once
#include "engine/core/math/Rect.h"

union SDL_Event;

namespace engine {

/// Turns what the system says about the mouse and touches into fingers. The left mouse button is finger -1;
/// a touch gets the smallest free number from 0.
///
/// SDL also makes mouse events from touches and the reverse. Both hints must be off, or one press counts twice.
namespace WindowFingers {
/// The picture of so many `pixels` is `shown` in the middle of the window, in the units that the mouse counts in.
void Hear(const SDL_Event& event, const Rect& shown, Vec2 pixels);

/// The next press of the mouse may not be reported. If its release comes first, that counts as a whole click.
void ExpectLostPress();
bool IsPressExpected();
}

}
