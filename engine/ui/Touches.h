#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/fwd.h"
#include "engine/ui/fwd.h"

namespace engine {

/// Gives each finger that goes down on an element to the interface, until it lifts. It never reaches
/// the room, even when the press hides the element or nobody hears it.
class Touches {
public:
    static void Route();  // once a frame

    /// The element in front under a pixel, on a canvas that can be touched; may be none.
    static Graphic* FrontAt(Vec2 screen);
};

}
