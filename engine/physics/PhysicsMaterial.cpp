#include "engine/physics/PhysicsMaterial.h"
#include "engine/core/TypeBuilder.h"

namespace engine {

void PhysicsMaterial::Describe(TypeBuilder<PhysicsMaterial>& type) {
    type.Name("Engine", "PhysicsMaterial");
    type.Base<Asset>();
    type.Field("friction", &PhysicsMaterial::friction);
    type.Field("bounciness", &PhysicsMaterial::bounciness);
}

}

template struct Registered<engine::PhysicsMaterial>;
