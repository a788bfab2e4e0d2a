#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/Engine.h"

namespace Kit {

/// Keeps new fingers off an object while it lives: its trigger colliders are locked, which no save or copy knows.
/// As the first line of a routine, `Kit::TapLock lock(Owner());`, it ends with the routine, however that ends.
/// As a member, `lock = Kit::TapLock(Owner());` closes and `lock = {};` opens.
///
/// Not for a collider whose being off is what the prop remembers, such as a spot that was dug out.
class [[nodiscard]] TapLock {
public:
    TapLock() = default;
    explicit TapLock(const SceneObject& object);

    explicit operator bool() const { return !locks.empty(); }

private:
    std::vector<ColliderLock> locks;
};

void LockTapsFor(SceneObject& object, float seconds);
/// Every box collider at and below the object, hidden ones too, for as long as the locks are kept.
[[nodiscard]] std::vector<ColliderLock> LockBoxesBelow(const SceneObject& object);

}
