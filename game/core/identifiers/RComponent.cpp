#include "game/core/identifiers/RComponent.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
std::vector<RComponent*>& ReferencedComponents() {
    static std::vector<RComponent*> referencedComponents;
    return referencedComponents;
}
}

RComponent::RComponent(Component* component) {
    ReferencedComponents().push_back(this);
    if (!component) return;
    if (Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*component)) {
        ObjectID = identifier->ID;
        target = component;
    }
}

RComponent::RComponent(const RComponent& other)
    : ZDIdentifierHolder(other), IWriteHooks(other), _typeId(other._typeId), target(other.target) {
    ReferencedComponents().push_back(this);
}

RComponent::~RComponent() { std::erase(ReferencedComponents(), this); }

bool RComponent::IsAssigned() const { return target; }

const Type* RComponent::TargetType() const {
    // "full name, module": the module only tells people where it came from
    const Type* type = Type::Find(_typeId.substr(0, _typeId.find(',')));
    return type && type->Is(TypeOf<Component>()) ? type : nullptr;
}

void RComponent::AssignAllComponents(const IdentifierDictionary& identifiersDictionary) {
    for (RComponent* reference : ReferencedComponents()) {
        const Type* type = reference->TargetType();
        auto found = identifiersDictionary.find(reference->ObjectID);
        if (!type || found == identifiersDictionary.end() || !found->second) continue;
        reference->target = nullptr;
        for (Component* component : found->second->Owner().Components())
            if (TypeOf(*component).Is(*type)) {
                reference->target = component;
                break;
            }
    }
}

void RComponent::BeforeWrite() {
    if (!target) return;
    const Type& type = TypeOf(*target);
    _typeId = type.fullName + ", " + type.module;
}

void RComponent::Describe(TypeBuilder<RComponent>& type) {
    type.Name("Game", "Zandrel.Core.RComponent");
    type.Field("ObjectID", &RComponent::ObjectID);
    type.Field("_typeId", &RComponent::_typeId);
}
template struct Registered<RComponent>;
