#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A torch that taps light and put out. Its flames are out at the start, whatever `isOn` says.
class ZDCCastleHallwayTorchAnimation : public Component {
public:
    bool isOn = false;
    Ref<ZDEInstantiateParticleSystem> particleSystem;
    Ref<AudioClip> hallwayFireTourchLoop, hallwayFireTorchLoopOnOff;

protected:
    void Start() override;

private:
    Kit::Voice fireLoopSound;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleHallwayTorchAnimation>& type);
    friend TypeAccess;
};
