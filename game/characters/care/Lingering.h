#pragma once
#include <cstdint>
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

/// Whether somebody is meant who has a bottle over the head: it rests there, or is rubbed about. What is only carried
/// past does nothing to them.
class Lingering {
public:
    bool IsEnough(const Component& head, Vec2 bottle);  // asked in each frame in which it is held there

private:
    struct Stay {
        Vec2 place;        // where it has begun
        int frames = 0;    // over the head since then
        int64_t last = 0;  // of these

        bool Lasts(Vec2 bottle, float seconds, float reach);
    };
    const Component* under = nullptr;  // it begins anew over another head
    Stay rest, rubbing;
};
