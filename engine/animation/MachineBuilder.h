#pragma once
#include "engine/animation/StateVariables.h"
#include "engine/content/ContentBuilder.h"

namespace engine {

/// Reads the variables and actions of a state machine's file.
class MachineBuilder : public ContentBuilder {
public:
    StateVariables& variables;
    StateMachine* const machine;  // none while the file is only checked
    bool isQuiet = false;         // mistakes are known already

    MachineBuilder(const ContentFile& file, StateVariables& variables, StateMachine* machine)
        : ContentBuilder(file), variables(variables), machine(machine) {}

    void ReadVariable(const std::string& name, const JsonValue& json);
    StateAction* CreateAction(const JsonValue& json);  // null when it has no such type

    /// A value of any kind: what is no plain one says its kind, {"color": "#ff0000"}.
    VariableKind ReadAny(const JsonValue& json, Value& value);

    /// The class in {"object": "ZDEDoor"} or {"array": "Sprite"}; null for other variables.
    const Type* DeclaredTypeOf(const std::string& variable) const;

    /// The name in "$name"; null for anything else.
    static const char* VariableIn(const JsonValue& json);

    template <class F> void Try(const JsonValue& json, F action) const {
        if (!isQuiet) return ContentBuilder::Try(json, action);
        try {
            action();
        } catch (const std::exception&) {
        }
    }
    using JsonReader::Read;

protected:
    void ReadRecord(const Type& type, void* at, const JsonValue& json) override;
};

}
