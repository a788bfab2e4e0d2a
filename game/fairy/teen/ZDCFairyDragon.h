#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A toy dragon that breathes fire for as long as a finger holds it, and blinks now and then.
class ZDCFairyDragon : public ZDInteractive {
public:
    Ref<SpriteRenderer> blink, mouthOpen, mouthClose;
    bool hasBeenCalled = false;  // the flames have begun in this hold
    bool flame = false;          // their sound runs
    Ref<AudioClip> sound;
    Ref<ZDEInstantiateParticleSystem> psInst;

protected:
    void Start() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object*, Vec2) override { StopFire(); }

private:
    Kit::Voice ac;

    void StopFire();
    Routine BlinkingAnimation();

    static void Describe(TypeBuilder<ZDCFairyDragon>& type);
    friend TypeAccess;
};
