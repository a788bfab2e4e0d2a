#include "game/serialization/graph/StateVariableSerializers.h"
#include <algorithm>
#include "engine/animation/StateMachine.h"
#include "engine/core/Type.h"
#include "engine/scene/SceneObject.h"

using engine::ObjectVariable;
using SceneObjectVariable = engine::StateVariable<Ref<SceneObject>>;

/// A variable that waits for its object.
struct PendingVariable {
    int32_t number;
    Ref<StateMachine> machine;
    std::string name;
};
template <class Variable> static std::vector<PendingVariable> pendingVariables;

static int32_t NumberOn(const SceneObject* object) { return object ? ZDIdentifier::Of(*object) : 0; }
static int32_t NumberOf(const ObjectVariable& variable) {
    Component* component = As<Component>(variable.value.Get());  // an asset needs none
    return component ? NumberOn(&component->Owner()) : 0;
}
static int32_t NumberOf(const SceneObjectVariable& variable) { return NumberOn(variable.value); }

template <class Variable> static std::vector<Variable>& VariablesOf(StateMachine& machine) {
    if constexpr (std::is_same_v<Variable, ObjectVariable>) return machine.variables.objects;
    else return machine.variables.sceneObjects;
}

/// Of the object that a variable waits for: rooms are compared and written anew before all objects are there.
template <class Variable> static int32_t AwaitedNumber(const Variable& variable) {
    for (const PendingVariable& pending : pendingVariables<Variable>)
        if (pending.machine && pending.name == variable.name)
            for (const Variable& each : VariablesOf<Variable>(*pending.machine))
                if (&each == &variable) return pending.number;
    return 0;
}

template <class Variable> class VariableSerializer : public DataSerializer {
public:
    using DataSerializer::DataSerializer;

    void Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const override {
        const auto& variable = *static_cast<const Variable*>(value);
        plain->Write(value, output, references);
        const bool isBoundAgain = variable.name.starts_with("R_");
        output.WriteInt(!isBoundAgain ? 0 : variable.value ? NumberOf(variable) : AwaitedNumber(variable));
    }

    void Read(void* value, SerializerInput& input, IReferenceReader* references) const override {
        auto start = input.Here();
        if (input.ReadInt() == -1) return;  // none was stored
        input.SetPosition(start);
        plain->Read(value, input, references);
        int32_t number = input.ReadInt();
        auto& variable = *static_cast<Variable*>(value);
        StateMachine* machine = references ? As<StateMachine>(references->Owner()) : nullptr;
        if (number != 0 && !variable.value && machine)
            pendingVariables<Variable>.push_back({number, machine, variable.name});
    }

protected:
    void Initialize(USerializer& serializer) override {
        auto isOther = [](const ISerializationProvider& provider) {
            return !dynamic_cast<const CustomSerializerProvider*>(&provider);
        };
        plain = serializer.TryGetNonCachedSerializationMethods(engine::StorageOf<Variable>(), isOther);
    }

private:
    std::shared_ptr<DataSerializer> plain;
};

/// Calls `bind(variable, object)` for each one whose object is there.
template <class Variable, class F>
static void AssignVariables(const IdentifierDictionary& identifiers, bool mayComeLater, F bind) {
    for (const PendingVariable& pending : std::exchange(pendingVariables<Variable>, {})) {
        auto found = identifiers.find(pending.number);
        if (!pending.machine) continue;
        if (found == identifiers.end() || !found->second) {
            if (mayComeLater) pendingVariables<Variable>.push_back(pending);
            continue;
        }
        auto& variables = VariablesOf<Variable>(*pending.machine);
        auto variable = std::ranges::find(variables, pending.name, &Variable::name);
        if (variable != variables.end()) bind(*variable, found->second->Owner());
    }
}

std::shared_ptr<DataSerializer> FsmObjectSerialization::Make(const DataTypesDatabase& dataTypes) {
    return MakeValueSerializer<VariableSerializer<ObjectVariable>, FsmObjectTypeLogic>(dataTypes);
}

static bool IsOrDerivesFrom(const Type& type, const std::string& name) {
    auto isNamed = [&](const Type* candidate) { return candidate->Name() == name || candidate->fullName == name; };
    return isNamed(&type) || std::ranges::any_of(type.interfaces, isNamed, &Type::Interface::type) ||
           (type.base && IsOrDerivesFrom(*type.base, name));
}

void FsmObjectSerialization::AssignAllComponents(const IdentifierDictionary& identifiers, bool mayComeLater) {
    AssignVariables<ObjectVariable>(identifiers, mayComeLater, [](ObjectVariable& variable, SceneObject& object) {
        auto isMeant = [&](Component* component) { return IsOrDerivesFrom(TypeOf(*component), variable.type); };
        auto found = std::ranges::find_if(object.Components(), isMeant);
        variable.value = found != object.Components().end() ? *found : nullptr;
    });
}

std::shared_ptr<DataSerializer> FsmSceneObjectSerialization::Make(const DataTypesDatabase& dataTypes) {
    return MakeValueSerializer<VariableSerializer<SceneObjectVariable>, FsmSceneObjectTypeLogic>(dataTypes);
}

void FsmSceneObjectSerialization::AssignAllSceneObjects(const IdentifierDictionary& identifiers, bool mayComeLater) {
    AssignVariables<SceneObjectVariable>(
        identifiers, mayComeLater,
        [](SceneObjectVariable& variable, SceneObject& object) { variable.value = &object; });
}
