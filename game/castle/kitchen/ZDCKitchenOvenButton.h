#pragma once
#include "game/core/objects/ZDInteractive.h"

/// An oven knob that spins clockwise from one tap to the next, and stays at the angle that it has reached.
class ZDCKitchenOvenButton : public ZDInteractive {
public:
    Ref<Transform> buttonToRotate;

protected:
    void Update() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool flag = false;  // it spins

    static void Describe(TypeBuilder<ZDCKitchenOvenButton>& type);
    friend TypeAccess;
};
