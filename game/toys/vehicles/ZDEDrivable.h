#pragma once
#include <string>
#include "game/toys/vehicles/SteeredVehicle.h"

class ZDPlacementCollider;
class ZDRoomNavigator;

/// A vehicle on a clickable that follows the finger inside the colliders of the layer "L_DRIVABLE_ZONE". Held at
/// their edge with the finger on a gate of its path, it drives through into the next room.
class ZDEDrivable : public SteeredVehicle {
public:
    std::string pathKey;
    Ref<Transform> sortingPoint;  // a child: the vehicle belongs to the parent of the zone that this point is in
    float delayBeforeChangeRoom = 1;

    ZDEDrivable();

protected:
    void Start() override;
    void Update() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    bool isSetUp = false;
    Vec2 grabOffset{};     // finger minus vehicle
    Vec2 mousePosition{};  // where it is heading
    float depth = 0;
    bool coasts = false;
    float timeAtGate = 0;
    Ref<ZDPlacementCollider> surface;

    Routine YSetUp();
    void Drive();
    void JoinZone();
    void TestGate(Vec2 pointer);
    bool StandsAtEdgeFacing(const ZDRoomNavigator& gate) const;
    void ChangeRoom(ZDRoomNavigator& gate);

    static void Describe(TypeBuilder<ZDEDrivable>& type);
    friend TypeAccess;
};
