#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDClickableObject;

/// A cradle that leans toward the finger that holds it. Let go, its body and hinge rock it back.
/// Its clickable must not act as background.
class ZDCKingsRoomBabyBed : public ZDInteractive {
public:
    Ref<AudioClip> kingsRoomRockingChair;
    Ref<ZDClickableObject> front;  // optional: lies over the baby, so that a finger there rocks the cradle

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Ref<Body> babyBedRB;

    void SetHeld(bool isHeld);
    void Rest();

    static void Describe(TypeBuilder<ZDCKingsRoomBabyBed>& type);
    friend TypeAccess;
};
