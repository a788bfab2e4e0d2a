#pragma once
#include "engine/core/math/Vec3.h"
#include "game/core/Engine.h"
#include "game/core/sharing/ZDSharing.h"

namespace Kit {

/// Ends the routines and delayed calls of the prop, and the tweens of its object and all below it that is
/// its own: what lies in its sockets goes on.
void StopShow(Component& prop);

/// For a prop's `Start`: `Kit::RestNowAndBeforeSaves(this, &ZDCBat::Rest)`. `Rest` begins with `StopShow` and puts
/// the prop into the pose that its saved flags say, so that no save holds a show half-way.
template <class T> void RestNowAndBeforeSaves(T* prop, void (T::*rest)()) {
    ZDSharing::Instance().onBeforeSave.AddOnce(prop, rest);
    (prop->*rest)();
}

/// Where a part stands in its parent, to put it back after a show.
struct Pose {
    Vec3 position, angles, scale{1, 1, 1};

    static Pose Of(const Transform* part);
    void Put(Transform* part) const;  // none is ignored
};

}
