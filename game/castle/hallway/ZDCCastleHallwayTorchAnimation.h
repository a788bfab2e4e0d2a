#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A torch that taps light and put out.
class ZDCCastleHallwayTorchAnimation : public Component, public IFixture {
public:
    bool isOn = false;
    Ref<ZDEInstantiateParticleSystem> particleSystem;
    Ref<AudioClip> hallwayFireTourchLoop, hallwayFireTorchLoopOnOff;

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Kit::Voice fireLoopSound;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleHallwayTorchAnimation>& type);
    friend TypeAccess;
};
