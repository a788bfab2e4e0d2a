#pragma once
#include <box2d/b2_collision.h>
#include <cstdint>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec3.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/fwd.h"
#include "engine/physics/search/Convex.h"
#include "engine/scene/fwd.h"

class b2Body;
class b2Fixture;

namespace engine {

/// What physics keeps about one collider. It outlives the collider until the next step is done, so that
/// nobody has to be told of a death in the middle of a report.
struct ColliderEntry {
    Collider* collider;

    // As of the last refresh. These stand first, for queries read nothing else.
    std::vector<Convex> pieces;  // where they lie in the world
    Body* body = nullptr;
    int layer = 0;
    bool isTrigger = false;
    bool isOn = false;    // found by queries; then it has a leaf
    bool isStale = true;  // `pieces` is out of date
    b2AABB box{};
    int leaf = -1;

    uint32_t wakeNumber = 0;
    bool isAwake = false;  // from its wake until it is destroyed
    uint32_t timesOff = 0;
    std::vector<int32_t> ignored;  // ids of colliders it passes through, sorted
    ColliderEntry* nextOnObject = nullptr;

    bool awaitsRefresh = false, awaitsStep = false;  // is in the index's `awaitRefresh`, `awaitStep`

    // For Box2D, when it is solid.
    b2Body* holder = nullptr;  // the twin of its body, or a static one of its own
    std::vector<b2Fixture*> fixtures;
    std::vector<Vec3> built;  // the corners they were made of, with the radius
    int filteredLayer = 0;
    bool awaitsFilter = false;

    // For the reports.
    struct Receiver {
        Ref<ContactReceiver> receiver;
        Component* component;
    };
    std::vector<Receiver> receivers;  // on its object, then on its body's
    uint32_t seenTimesOff = 0, seenBodyOff = 0, seenReceivers = 0;
    int32_t seenBody = 0;
    bool wasOff = false;       // for an instant since the last step
    bool isInTrigger = false;  // has trigger contacts that are heard

    bool Passes(const ColliderEntry& other) const;
};

}
