#pragma once
#include <optional>
#include <string>
#include "engine/animation/FieldPath.h"
#include "engine/animation/StateVariables.h"

namespace engine {

/// A field of a state action that designers leave out, give a value or connect to a variable ("$index").
/// Left out it reads as the default and takes no writes, which is not the same as an empty variable.
template <class T> class Var {
public:
    Var() = default;
    Var(T value) : value(std::move(value)) {}

    bool IsBound() const { return variables || value; }
    bool IsVariable() const { return variables; }
    const Type* DeclaredType() const { return declared; }  // of its object or array variable; else null
    T Get() const {
        const T* stored = variables ? variables->Find<T>(name) : nullptr;
        return stored ? *stored : value.value_or(T{});
    }
    void Set(const T& next) {
        if (T* stored = variables ? variables->Find<T>(name) : nullptr) *stored = next;
        else if (value) value = next;
    }

    void Read(const JsonValue& json, MachineBuilder& builder);

private:
    std::optional<T> value;
    std::string name;
    StateVariables* variables = nullptr;  // of its machine, when it is connected
    const Type* declared = nullptr;
};

/// A field of a state action that designers connect to a variable of any kind.
class AnyVar {
public:
    bool IsBound() const { return kind != VariableKind::None; }
    VariableKind Kind() const { return kind; }
    bool IsVariable() const { return variables; }
    Value Get() const { return variables ? variables->Get(name) : value; }
    bool Set(const Value& next);         // false when it takes no such value
    void CopyFrom(const AnyVar& other);  // arrays too; nothing happens when the kinds differ
    AnyVar Snapshot() const;             // its present value, connected to nothing

    void Read(const JsonValue& json, MachineBuilder& builder);
    void Connect(const std::string& variable, const JsonValue& json, MachineBuilder& builder);

private:
    VariableKind kind = VariableKind::None;
    Value value;
    std::vector<Value> items;  // of an array that is not connected
    std::string name;
    StateVariables* variables = nullptr;
    const Type* declared = nullptr;

    const std::vector<Value>& Items() const;
};

/// A scene object: the machine's own unless the designer names one, by a variable or by its path below.
class ObjectTarget {
public:
    Ref<SceneObject> Get(const StateAction& action) const;
    Ref<SceneObject> Explicit() const;  // only a named one
    /// For the content check, on a machine of `own`. Null for an empty variable; throws for a path that leads nowhere.
    SceneObject* Foresee(SceneObject& own) const;

    void Read(const JsonValue& json, MachineBuilder& builder);
    void Connect(const std::string& text, const JsonValue& json, MachineBuilder& builder);

private:
    std::string path;
    Ref<SceneObject> root;
    AnyVar variable;
};

/// A described field of some object: "Lamp:SpriteRenderer.color", "$door:ZDEDoor.isOpen".
class FieldRef {
public:
    bool IsBound() const { return isBound; }
    const Storage& StoredAs() const { return path.StoredAs(); }
    Value Get(const StateAction& action);
    void Set(const StateAction& action, const Value& value);
    void Check(SceneObject& own);  // throws when a machine of `own` would not find it
    /// To this field a text may be the name of an asset, or "#rrggbb". Throws for one that is no colour.
    Value Understood(const Value& value) const;

    void Read(const JsonValue& json, MachineBuilder& builder);

private:
    bool isBound = false;
    FieldPath path;
    ObjectTarget target;
};

}
