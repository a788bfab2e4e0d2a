#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A beehive whose bees, the first effect on or below it, swarm out at a tap.
class ZDCTreeBeehive : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;

    Routine EnableDisableCollider();  // no taps for 5 s

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCTreeBeehive>& type);
    friend TypeAccess;
};
