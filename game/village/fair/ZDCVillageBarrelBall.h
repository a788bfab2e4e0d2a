#pragma once
#include "engine/physics/ContactReceiver.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The cannon's ball: it vanishes in a puff at whatever it hits, and is back in the barrel a moment later.
class ZDCVillageBarrelBall : public Component, public ContactReceiver {
public:
    Ref<Transform> ballPlace;  // set by the cannon before each shot

    void DestroyBall();
    void CollisionBegan(const Collision& collision) override;

protected:
    void Start() override;

private:
    Ref<Body> rigidbody;

    bool IsFlying() const;
    Routine DestroyBallCor();
    void ReturnToCannon();

    static void Describe(TypeBuilder<ZDCVillageBarrelBall>& type);
    friend TypeAccess;
};
