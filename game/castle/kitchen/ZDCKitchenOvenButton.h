#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

/// An oven knob that spins clockwise from one tap to the next, and stays at the angle that it has reached.
class ZDCKitchenOvenButton : public ZDInteractive, public IFixture {
public:
    Ref<Transform> buttonToRotate;

    int KeptState() const override { return flag; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Update() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool flag = false;  // it spins

    static void Describe(TypeBuilder<ZDCKitchenOvenButton>& type);
    friend TypeAccess;
};
