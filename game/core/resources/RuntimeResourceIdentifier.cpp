#include "game/core/resources/RuntimeResourceIdentifier.h"
#include "engine/core/TypeBuilder.h"

const Type* RuntimeResourceIdentifier::ResourceType() const {
    return Type::Find(_assemblyQualifiedType.substr(0, _assemblyQualifiedType.find(',')));
}

void RuntimeResourceIdentifier::SetResourceType(const Type* type) {
    _assemblyQualifiedType = type ? type->fullName + ", " + type->module : "";
}

void RuntimeResourceIdentifier::Describe(TypeBuilder<RuntimeResourceIdentifier>& type) {
    type.Name("Game", "RuntimeResourceIdentifier");
    type.Field("_assemblyQualifiedType", &RuntimeResourceIdentifier::_assemblyQualifiedType);
    type.Field("ResourceUniqueIdentifier", &RuntimeResourceIdentifier::ResourceUniqueIdentifier);
}
template struct Registered<RuntimeResourceIdentifier>;
