#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// Gives off hearts at every tap, and chimes while they rise.
class ZDCCassleVelmiraRoomHearthClickable : public ZDInteractive {
public:
    Ref<AudioClip> sphereClickSound;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<ZDEInstantiateParticleSystem> heartParticle;  // the first at or below its object

    Routine PlayParticle();

    static void Describe(TypeBuilder<ZDCCassleVelmiraRoomHearthClickable>& type);
    friend TypeAccess;
};
