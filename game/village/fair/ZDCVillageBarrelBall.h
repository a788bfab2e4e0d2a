#pragma once
#include <optional>
#include "engine/core/math/Vec3.h"
#include "engine/physics/Body.h"
#include "engine/physics/ContactReceiver.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The cannon's ball: it vanishes in a puff at whatever it hits, and is back in the barrel a moment later.
class ZDCVillageBarrelBall : public Component, public ContactReceiver {
public:
    Ref<Transform> ballPlace;  // set by the cannon before each shot

    void DestroyBall();
    void CollisionBegan(const Collision& collision) override;
    void TriggerBegan(Collider& own, Collider& other) override;

protected:
    void Start() override;

private:
    struct Flight {
        Vec3 position, angles;
        Vec2 velocity;
        BodyType type;
    };

    Ref<Body> rigidbody;
    std::optional<Flight> flight;  // while a save is written

    bool IsFlying() const;
    Routine DestroyBallCor();
    void ReturnToCannon();
    void LieInBarrel();
    void LandForSave();
    void FlyOn();

    static void Describe(TypeBuilder<ZDCVillageBarrelBall>& type);
    friend TypeAccess;
};
