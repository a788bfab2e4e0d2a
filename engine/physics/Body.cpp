#include "engine/physics/Body.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/ColliderIndex.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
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

void Body::OnEnabled() {
    isActive = true;
    Place().MarkChanged();
}

void Body::OnDisabled() {
    isActive = false;
    ++timesOff;
    Place().MarkChanged();
}

void Body::SetBodyType(engine::BodyType type) { bodyType = type; }

void Body::SetSimulated(bool value) {
    if (value == simulated) return;
    simulated = value;
    if (!simulated) ++timesOff;
    Place().MarkChanged();                     // queries find its colliders, or no longer
}

float Body::WeightOf() const { return mass >= 1e-3f ? std::min(mass, 1e6f) : 1e-3f; }

void Body::AddForce(Vec2 push, ForceMode mode) {
    if (bodyType != engine::BodyType::Dynamic || !simulated) return;
    if (mode == ForceMode::Impulse) velocity += push / WeightOf();
    else force += push;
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
    type.Field("mass", &Body::mass);
    type.Field("linearDrag", &Body::linearDrag);
    type.Field("angularDrag", &Body::angularDrag);
    type.Field("gravityScale", &Body::gravityScale);
    type.Field("collisionMode", &Body::collisionMode);
    type.Field("sleepMode", &Body::sleepMode);
    type.Field("interpolation", &Body::interpolation);
    type.Field("constraints", &Body::constraints);
}

}

template struct Registered<engine::BodyType>;
template struct Registered<engine::Body>;
