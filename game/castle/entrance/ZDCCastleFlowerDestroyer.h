#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

class ZDEInstantiateParticleSystem;

/// The flower of a planting spot: it bounces at two taps and is cleared away by the third. The state machine at or
/// above it plants the next one, and has to switch this object's collider on again.
class ZDCCastleFlowerDestroyer : public ZDBehaviour {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;  // the puff in which the flower goes

protected:
    void Start() override;

private:
    Ref<StateMachine> machine;
    Kit::TapLock bouncing;
    int tapCount = 0;

    void HandlePointerDown(Object* sender, Vec2 position);
    void EnableTap();
    void ClearFlower();
    void Rest();

    static void Describe(TypeBuilder<ZDCCastleFlowerDestroyer>& type);
    friend TypeAccess;
};
