#pragma once
#include "game/characters/wearables/ZDEShoes.h"
#include "game/toys/vehicles/RideOn.h"

/// Shoes on wheels: their wearer stands a little higher, and rolls on when it is put down.
class ZDERollerblades : public RideOn<ZDERollerblades, ZDEShoes> {
public:
    static constexpr float DrawnWheels = 0.15f;  // from the sole of a plain shoe down to the picture's lower edge

    float supportColliderOffset = DrawnWheels;  // how much higher than in plain shoes its wearer stands

    ZDERollerblades();
    float HeightBelowPicture() const override { return supportColliderOffset - DrawnWheels; }

protected:
    void OnPointerDown(Object*, Vec2) override {}  // they have stood side by side since they left a foot
    void OnOverSocketRecieve(Object* sender, ZDSocket* feet) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* feet) override;
    bool IsRidden() override;

private:
    Ref<ZDECharacterController> wearer;

    void LiftOntoWheels();
    void WearerDragged(Object* sender, Vec2 position);
    void WearerLanded(Object* sender, const Collision& collision);
    void WearerPlaced(Object* sender, Collider* surface);

    static void Describe(TypeBuilder<ZDERollerblades>& type);
    friend TypeAccess;
};
