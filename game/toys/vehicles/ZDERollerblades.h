#pragma once
#include "game/characters/wearables/ZDEShoes.h"
#include "game/toys/vehicles/RideOn.h"

/// Shoes on wheels: their wearer stands a little higher, and rolls on when it is put down.
/// A doll fits its support collider to its pictures at every change of posture, so draw the wheels
/// `supportColliderOffset` lower than the sole of a plain shoe.
class ZDERollerblades : public RideOn<ZDERollerblades, ZDEShoes> {
public:
    float supportColliderOffset = 0.15f;

    ZDERollerblades();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* feet) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* feet) override;
    const ZDBehaviour* RiderAtLarge() override;

private:
    Ref<ZDECharacterController> wearer;

    void LiftOntoWheels();
    void WearerDragged(Object* sender, Vec2 position);
    void WearerLanded(Object* sender, const Collision& collision);
    void WearerPlaced(Object* sender, Collider* surface);

    static void Describe(TypeBuilder<ZDERollerblades>& type);
    friend TypeAccess;
};
