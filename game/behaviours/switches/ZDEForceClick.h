#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A press pushes or spins the object's body.
class ZDEForceClick : public ZDInteractive {
public:
    bool addTorque = false;  // instead of the force
    float torque = 0;
    Vec2 force{};

    Ref<Body> Rigid();

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<Body> _rigid;

    static void Describe(TypeBuilder<ZDEForceClick>& type);
    friend TypeAccess;
};
