#pragma once
#include "engine/physics/Joints.h"

class b2Joint;

namespace engine {

/// Lets the body of its object turn about `anchor`, a point of that object, which is pinned to `connectedAnchor`:
/// a point of the connected body, or without one of the world. `autoConfigureConnectedAnchor` takes the point where
/// the anchor is at the first step. It never breaks.
///
/// A pendulum needs a solid box, circle or polygon beside its anchor, because those say where a body's weight lies.
class HingeJoint : public AnchoredJoint {
public:
    float motorSpeed = 0, maxMotorTorque = 0;  // degrees a second, counter-clockwise
    bool useMotor = false;
    // In degrees, counter-clockwise. They count from the connected body's angle, or from upright, and not from the
    // first pose: so they stay where they are when a hinge is saved in mid-swing.
    float lowerAngle = 0, upperAngle = 0;
    bool useLimits = false;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// What game code may change at any time, as the simulation saw it last.
    struct Settings {
        Vec2 anchor, connectedAnchor;
        Ref<Body> connectedBody;
        float motorSpeed, maxMotorTorque, lowerAngle, upperAngle;
        bool useMotor, useLimits, enableCollision;
        bool operator==(const Settings&) const = default;
    } seen{};
    Settings Now() const {
        return {anchor,     connectedAnchor, connectedBody, motorSpeed, maxMotorTorque,
                lowerAngle, upperAngle,      useMotor,      useLimits,  enableCollision};
    }

    Ref<Body> body;
    b2Joint* joint = nullptr;  // none while one of its bodies takes no part
    bool isConfigured = false;

    static void Describe(TypeBuilder<HingeJoint>& type);
    friend TypeAccess;
    friend Simulation;
};

}
