#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

class ZDEInstantiateParticleSystem;

/// Swaps between two looks in a puff of smoke, and takes no tap for a moment.
class ZDCCastleHallWayChangeObjectAnimation : public Component, public IFixture {
public:
    bool isNormal = false;  // the look that the next change shows
    Ref<SceneObject> normal, pirate;
    Ref<ZDEInstantiateParticleSystem> particleSystem;
    Ref<AudioClip> hallWayPufEffect;

    int KeptState() const override { return isNormal != isChanging; }  // what it will be
    void TakeUpState(int) override { Swap(); }

protected:
    void Start() override;
    void OnDisabled() override;

private:
    static constexpr float animationTime = 0.3f, coolDownTime = 1;

    RoutineHandle animationDelay;
    bool isChanging = false;  // the smoke is there already

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine ParticleSystemAnimation();
    void Swap();

    static void Describe(TypeBuilder<ZDCCastleHallWayChangeObjectAnimation>& type);
    friend TypeAccess;
};
