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
    /// The one that a finger there means: also a small button that it just misses.
    static Graphic* MeantAt(Vec2 screen);
    /// Who hears of a tap on an element; may be none.
    static SceneObject* TappedBy(const Graphic* element);

    /// What was just chosen comes first: for so long no finger begins anything, here or in the room, and those that are
    /// down click nothing.
    static void Rest(double seconds);

    /// Whether a finger hits something in the room behind, which then comes before a button beside it.
    static inline bool (*hitsRoom)(Vec2 screen) = nullptr;
};

}
