#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Lets fingers pop the live particles of the first particle system at or below it, such as soap bubbles. Where one
/// was, a copy of the system's first sub-emitter bursts; that one carries a `ZDCHomeDestroyParticle`.
class ZDCHomeOnClickParticle : public ZDBehaviour {
public:
    bool isEnabled = false;  // listens to fingers

    // Each takes effect after `delay`, and calls off a switch that is still waiting.
    void EnableListener(float delay);
    void DisableListener(float delay);
    void ModifyListener(float delay);  // to the opposite

protected:
    void Start() override;

private:
    Ref<ParticleSystem> ps;

    Routine SetListener(float delay);
    void Listen();
    void HandlePointerDown(Vec2 position);
    void Burst(Vec3 position);

    static void Describe(TypeBuilder<ZDCHomeOnClickParticle>& type);
    friend TypeAccess;
};
