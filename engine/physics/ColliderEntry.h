#pragma once
#include <box2d/b2_collision.h>
#include <cstdint>
#include <vector>
#include "engine/physics/Convex.h"
#include "engine/physics/fwd.h"

namespace engine {

/// What physics keeps about one collider. It outlives the collider until the next step is done, so that
/// nobody has to be told of a death in the middle of a report.
struct ColliderEntry {
    Collider* collider;
    ColliderEntry* nextOnObject = nullptr;
    uint32_t wakeNumber = 0;                   // 0: has not woken, or is dead
    uint32_t timesOff = 0;

    // As of the last refresh.
    std::vector<Convex> pieces;                // where they lie in the world
    b2AABB box{};
    Body* body = nullptr;
    int layer = 0;
    bool isTrigger = false;
    bool isOn = false;                         // found by queries; then it has a leaf in the tree
    bool isStale = true;                       // the pieces are
    int32_t leaf = -1;

    bool awaitsRefresh = false, awaitsStep = false;    // already on that list
};

}
