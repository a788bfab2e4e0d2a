#include "engine/physics/ColliderLock.h"
#include "engine/physics/Collider.h"

namespace engine {

ColliderLock::ColliderLock(Collider& locked) : collider(&locked) { locked.CountLocks(1); }

ColliderLock::~ColliderLock() {
    if (collider) collider->CountLocks(-1);
}

ColliderLock::operator bool() const { return collider; }

}
