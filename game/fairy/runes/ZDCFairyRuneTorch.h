#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A torch that a tap lights and puts out. Its crackle runs all the time, and is heard only while it burns.
class ZDCFairyRuneTorch : public ZDInteractive, public IFixture {
public:
    Ref<ZDEInstantiateParticleSystem> runeTorch;  // the flame
    bool isOn = false;
    Ref<AudioClip> torchLoop;

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCFairyRuneTorch>& type);
    friend TypeAccess;
};
