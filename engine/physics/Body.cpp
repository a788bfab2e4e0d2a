#include "engine/physics/Body.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/ColliderTree.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

void Body::Wake() { ColliderTree::Get().AddBody(*this); }
void Body::OnDestroyed() { ColliderTree::Get().RemoveBody(*this); }

void Body::SetBodyType(engine::BodyType type) { bodyType = type; }

void Body::SetSimulated(bool value) {
    if (value == simulated) return;
    simulated = value;
    Place().MarkChanged();                     // queries find its colliders, or no longer
}

void Body::AddForce(Vec2 force, ForceMode mode) {
    if (bodyType != engine::BodyType::Dynamic || !simulated || mass <= 0) return;
    if (mode == ForceMode::Impulse) velocity += force / mass;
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
