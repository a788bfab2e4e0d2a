#include "engine/physics/HingeJoint.h"
#include <algorithm>
#include <box2d/b2_revolute_joint.h>
#include <cmath>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

void HingeJoint::OnEnabled() {
    isConfigured = false;
    Simulation::Get().Add(*this);
}

void HingeJoint::OnDisabled() { Simulation::Get().Remove(*this); }

void HingeJoint::Describe(TypeBuilder<HingeJoint>& type) {
    type.Name("Engine", "HingeJoint");
    type.Base<AnchoredJoint>();
    type.Field("motorSpeed", &HingeJoint::motorSpeed);
    type.Field("maxMotorTorque", &HingeJoint::maxMotorTorque);
    type.Field("useMotor", &HingeJoint::useMotor);
    type.Field("lowerAngle", &HingeJoint::lowerAngle);
    type.Field("upperAngle", &HingeJoint::upperAngle);
    type.Field("useLimits", &HingeJoint::useLimits);
}

// ---- what a hinge becomes in Box2D

void Simulation::Add(HingeJoint& hinge) { hinges.push_back(&hinge); }

void Simulation::Remove(HingeJoint& hinge) {
    Unhinge(hinge);
    std::erase(hinges, &hinge);
}

void Simulation::Unhinge(HingeJoint& hinge) {
    if (!hinge.joint) return;
    world.DestroyJoint(std::exchange(hinge.joint, nullptr));
    isStirred = true;
}

void Simulation::Prepare(HingeJoint& hinge) {
    if (hinge.joint && hinge.Now() == hinge.seen) return;
    Unhinge(hinge);
    if (!hinge.body) hinge.body = hinge.Owner().Get<Body>();
    Body *own = hinge.body.Get(), *other = hinge.connectedBody.Get();
    if (!own || own == other) return;

    Vec3 pin = hinge.Place().ToWorld({hinge.anchor, 0});
    if (!std::exchange(hinge.isConfigured, true) && hinge.autoConfigureConnectedAnchor)
        hinge.connectedAnchor = other ? other->Place().ToLocal(pin) : pin;
    if (!own->twin || (other && !other->twin)) return;
    Vec3 hook{hinge.connectedAnchor, 0};
    if (other) hook = other->Place().ToWorld(hook);
    if (!std::isfinite(pin.x + pin.y + hook.x + hook.y + hinge.lowerAngle + hinge.upperAngle + hinge.motorSpeed +
                       hinge.maxMotorTorque))
        return;

    constexpr float Degree = b2_pi / 180, Turn = 2 * b2_pi;
    b2RevoluteJointDef definition;
    definition.bodyA = other ? other->twin->body : ground;
    definition.bodyB = own->twin->body;
    definition.localAnchorA = definition.bodyA->GetLocalPoint({hook.x, hook.y});
    definition.localAnchorB = definition.bodyB->GetLocalPoint({pin.x, pin.y});
    // Box2D counts whole turns too.
    definition.referenceAngle = Turn * std::round((definition.bodyB->GetAngle() - definition.bodyA->GetAngle()) / Turn);
    definition.enableLimit = hinge.useLimits;
    definition.lowerAngle = std::min(hinge.lowerAngle, hinge.upperAngle) * Degree;
    definition.upperAngle = std::max(hinge.lowerAngle, hinge.upperAngle) * Degree;
    definition.enableMotor = hinge.useMotor;
    definition.motorSpeed = hinge.motorSpeed * Degree;
    definition.maxMotorTorque = std::max(hinge.maxMotorTorque, 0.f);
    definition.collideConnected = hinge.enableCollision;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&hinge);
    hinge.joint = world.CreateJoint(&definition);
    hinge.seen = hinge.Now();
    definition.bodyB->SetAwake(true);
    isStirred = true;
}

}

template struct Registered<engine::HingeJoint>;
