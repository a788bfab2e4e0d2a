#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A lamp whose light is an effect. A tap switches it; it is off at every start.
class ZDCFairyStoreLightLamp : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;
    Ref<AudioClip> soundOn, soundOff;
    bool isOn = false;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac, ac2;

    static void Describe(TypeBuilder<ZDCFairyStoreLightLamp>& type);
    friend TypeAccess;
};
