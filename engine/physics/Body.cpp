#include "engine/physics/Body.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/search/ColliderIndex.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

Body::Body() = default;
Body::~Body() = default;

void Body::Wake() {
    ColliderIndex::Get().AddBody(*this);
    Simulation::Get().Add(*this);
}

void Body::OnDestroyed() {
    ColliderIndex::Get().RemoveBody(*this);
    Simulation::Get().Remove(*this);
}

void Body::NoteChange() {
    if (place < 0 || awaitsStep) return;  // not awake yet: then all of it is new
    awaitsStep = true;
    Simulation::Get().changed.push_back(this);
}

void Body::OnEnabled() {
    isActive = true;
    NoteChange();
    Place().MarkChanged();
}

void Body::OnDisabled() {
    isActive = false;
    ++timesOff;
    NoteChange();
    Place().MarkChanged();
}

void Body::SetSimulated(bool value) {
    if (value == simulated) return;
    simulated = value;
    if (!simulated) ++timesOff;
    NoteChange();
    Place().MarkChanged();  // queries find its colliders, or no longer
}

float Body::WeightOf() const { return mass >= 1e-3f ? std::min(mass, 1e6f) : 1e-3f; }

void Body::AddForce(Vec2 push, ForceMode mode) {
    if (bodyType != engine::BodyType::Dynamic || !simulated) return;
    if (mode == ForceMode::Impulse) SetVelocity(velocity + push / WeightOf());
    else Set(force, force + push);
}

void Body::AddTorque(float torque, ForceMode mode) {
    if (bodyType != engine::BodyType::Dynamic || !simulated) return;
    Set(angularImpulse, angularImpulse + (mode == ForceMode::Impulse ? torque : torque * Clock::FrameTime));
}

void Describe(TypeBuilder<BodyType>& type) {
    type.Name("Engine", "BodyType");
    type.Choice("Dynamic", BodyType::Dynamic);
    type.Choice("Kinematic", BodyType::Kinematic);
    type.Choice("Fixed", BodyType::Fixed);
}

void Body::Describe(TypeBuilder<Body>& type) {
    type.Name("Engine", "Body");
    type.Base<Component>();
    type.Property("bodyType", &Body::BodyType, &Body::SetBodyType);
    type.Field("material", &Body::material);
    type.Property("simulated", &Body::IsSimulated, &Body::SetSimulated);
    type.Field("autoMass", &Body::autoMass);
    type.Property("mass", &Body::Mass, &Body::SetMass);
    type.Property("linearDrag", &Body::LinearDrag, &Body::SetLinearDrag);
    type.Property("angularDrag", &Body::AngularDrag, &Body::SetAngularDrag);
    type.Property("gravityScale", &Body::GravityScale, &Body::SetGravityScale);
    type.Property("collisionMode", &Body::CollisionMode, &Body::SetCollisionMode);
    type.Field("sleepMode", &Body::sleepMode);
    type.Field("interpolation", &Body::interpolation);
    type.Property("constraints", &Body::Constraints, &Body::SetConstraints);
}

}

template struct Registered<engine::BodyType>;
template struct Registered<engine::Body>;
