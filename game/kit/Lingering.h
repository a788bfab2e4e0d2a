#pragma once
#include <cstdint>
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

namespace Kit {

/// Whether somebody or something is meant to which a finger holds a tool: it rests there, is rubbed about, or is let go
/// there. What is only carried past does nothing to them.
class Lingering {
public:
    bool IsEnough(const ZDDraggableObject& tool,
                  const Component& target);  // asked in each frame in which it is held there

private:
    struct Moment {
        Vec2 place;
        int64_t frame = 0;
    };
    const Component* over = nullptr;
    Moment came, stopped;  // there
    int64_t last = 0;      // frame in which it was asked
};

}
