#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A torch that taps light and put out.
class ZDCCastleEntrenceTorch : public Component, public IFixture {
public:
    Ref<ZDEInstantiateParticleSystem> fireParticle;
    Ref<AudioClip> fireTorchLoopOnOff, hallwaiFireTorchLoop;

    int KeptState() const override { return fire; }
    void TakeUpState(int) override { TorchClick_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Kit::Voice ac;
    bool fire = false;

    void TorchClick_OnPointerDown(Object* sender, Vec2 position);
    void LightFire();
    void ExtinctFire();

    static void Describe(TypeBuilder<ZDCCastleEntrenceTorch>& type);
    friend TypeAccess;
};
