#include "game/kit/TapLock.h"
#include "engine/core/LentList.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/Task.h"
#include "game/kit/Objects.h"

Kit::TapLock::TapLock(const SceneObject& object) {
    LentList<Ref<Collider>> colliders;
    object.AllOn(*colliders);
    for (const Ref<Collider>& collider : *colliders)
        if (collider->IsTrigger()) locks.push_back(collider->Lock());
}

// A task, not a routine: the time also runs out while the object is inactive.
static Task<> KeepLocked(Ref<SceneObject> object, float seconds) {
    Kit::TapLock lock(*object);
    co_await Seconds(seconds);
}

void Kit::LockTapsFor(SceneObject& object, float seconds) { KeepLocked(&object, seconds); }

std::vector<ColliderLock> Kit::LockBoxesBelow(const SceneObject& object) {
    std::vector<ColliderLock> locks;
    EachBelow<BoxCollider>(&object, Inactive::Include, [&](BoxCollider& box) { locks.push_back(box.Lock()); });
    return locks;
}
