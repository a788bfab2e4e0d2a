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
    struct Stay {
        Vec2 place;        // where it has begun
        int frames = 0;    // over the target since then
        int64_t last = 0;  // of these

        bool Lasts(Vec2 tool, float seconds, float reach);
    };
    const Component* over = nullptr;  // it begins anew over another target
    Stay rest, rubbing;
};

}
