#pragma once
#include "game/toys/vehicles/SteeredVehicle.h"

struct RoomInformations;
class ZDECharacterController;

/// A vehicle that is carried like any toy until a doll sits in it. From then on a finger steers it inside the
/// colliders of one layer; it rolls on after the release, and for a moment after a tap. A clickable among its
/// children, the click blocker, is shown over the rider and passes its presses on.
class ZDEDrivableDraggable : public SteeredVehicle {
public:
    bool requireCharacter = false;  // off: its seat takes nobody, and it never drives
    float tapSlideDuration = 1;
    float tapSlideSpeed = 0.1f;  // how far ahead the first frame of a roll aims
    LayerMask layer;             // of its region

    ZDEDrivableDraggable();
    void StopSlide();

protected:
    Ref<ZDSocket> charSocket;
    Ref<ZDECharacterController> character() const;
    bool constrainMovement() const;  // it waits for a rider

    void Start() override;
    void Update() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnTapped(Object* sender, Vec2 position) override;

private:
    Ref<ZDClickableObject> clickBlocker;
    Vec2 target{}, previousPointer{};
    bool goingLeft = false, tapped = false;
    float inertia = 0;  // the way that is left of the roll after a release
    float rollStep = 0;

    void SeatChanged(Object* sender, ZDDraggableObject* draggable);
    void LookAtSeat();
    bool IgnoresRoom(RoomInformations* room);
    bool IgnoresSocket(ZDSocket* socket);
    bool SeatIgnores(ZDDraggableObject* draggable, Vec2 position);
    Ref<Collider> RegionBelow();
    void StopRoll();
    void TakeOverFromPhysics();
    void Drive();

    static void Describe(TypeBuilder<ZDEDrivableDraggable>& type);
    friend TypeAccess;
};
