#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A lamp whose light is an effect. A tap switches it.
class ZDCFairyStoreLightLamp : public ZDInteractive, public IFixture {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;
    Ref<AudioClip> soundOn, soundOff;
    bool isOn = false;

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac, ac2;

    static void Describe(TypeBuilder<ZDCFairyStoreLightLamp>& type);
    friend TypeAccess;
};
