#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

/// A bucket on a hinge. A tap sets it swinging to one side or the other.
class ZDCVillageBucketSwing : public ZDBehaviour {
public:
    float force = 0;  // degrees a second

protected:
    void Start() override;

private:
    Ref<Body> rgbd;
    Kit::TapLock lock;

    void HandlePointerDown(Object* sender, Vec2 position);
    void EnableBc2d();

    static void Describe(TypeBuilder<ZDCVillageBucketSwing>& type);
    friend TypeAccess;
};
