#include "engine/animation/Var.h"
#include <stdexcept>
#include "engine/animation/MachineBuilder.h"
#include "engine/animation/StateAction.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Type.h"
#include "engine/device/json/JsonReader.h"
#include "engine/render/Material.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace engine {

template <class T> void Var<T>::Read(const JsonValue& json, MachineBuilder& builder) {
    *this = {};
    if (json.IsNull()) return;
    if (const char* variable = MachineBuilder::VariableIn(json)) {
        if (!builder.variables.Find<T>(variable))
            throw JsonReader::Misfit(json, "there is no variable of that name and kind");
        name = variable;
        variables = &builder.variables;
        declared = builder.DeclaredTypeOf(name);
    } else if constexpr (std::is_same_v<T, std::vector<Value>>) {
        throw JsonReader::Misfit(json, "wants a variable");
    } else {
        builder.Read(StorageOf<T>(), &value.emplace(), json);
    }
}

template class Var<int>;
template class Var<bool>;
template class Var<float>;
template class Var<std::string>;
template class Var<Vec2>;
template class Var<Vec3>;
template class Var<Color>;
template class Var<Ref<Object>>;
template class Var<Ref<SceneObject>>;
template class Var<Ref<Material>>;
template class Var<std::vector<Value>>;

bool AnyVar::Set(const Value& next) {
    Object* object = declared && next.Fits<Ref<Object>>() ? next.To<Ref<Object>>().Get() : nullptr;
    if (object && !Cast(object, *declared)) return false;
    if (variables) return variables->Set(name, next);
    if (IsBound()) value = next;
    return true;
}

const std::vector<Value>& AnyVar::Items() const {
    const auto* stored = variables ? variables->Find<std::vector<Value>>(name) : nullptr;
    return stored ? *stored : items;
}

void AnyVar::CopyFrom(const AnyVar& other) {
    if (kind != other.kind) return;
    if (kind != VariableKind::Array) Set(other.Get());
    else if (auto* stored = variables ? variables->Find<std::vector<Value>>(name) : &items) *stored = other.Items();
}

AnyVar AnyVar::Snapshot() const {
    AnyVar copy;
    copy.kind = kind;
    copy.CopyFrom(*this);
    return copy;
}

void AnyVar::Read(const JsonValue& json, MachineBuilder& builder) {
    *this = {};
    if (json.IsNull()) return;
    if (const char* variable = MachineBuilder::VariableIn(json)) Connect(variable, json, builder);
    else kind = builder.ReadAny(json, value);
}

void AnyVar::Connect(const std::string& variable, const JsonValue& json, MachineBuilder& builder) {
    kind = builder.variables.KindOf(variable);
    if (kind == VariableKind::None) throw JsonReader::Misfit(json, "there is no variable " + variable);
    name = variable;
    variables = &builder.variables;
    declared = builder.DeclaredTypeOf(name);
}

Ref<SceneObject> ObjectTarget::Get(const StateAction& action) const {
    return variable.IsBound() || !path.empty() ? Explicit() : Ref<SceneObject>(&action.Owner());
}

Ref<SceneObject> ObjectTarget::Explicit() const {
    if (!path.empty()) return root ? FindBelow(*root, path) : nullptr;
    const Value value = variable.Get();
    Object* object = value.IsNothing() ? nullptr : value.To<Ref<Object>>().Get();
    auto* component = dynamic_cast<Component*>(object);
    return component ? &component->Owner() : dynamic_cast<SceneObject*>(object);
}

SceneObject* ObjectTarget::Foresee(SceneObject& own) const {
    if (!variable.IsBound() && path.empty()) return &own;
    SceneObject* named = Explicit().Get();
    if (!named && !path.empty()) throw std::invalid_argument(own.name + " has no " + path + " below it");
    return named;
}

void ObjectTarget::Read(const JsonValue& json, MachineBuilder& builder) {
    std::string text;
    builder.Read(StorageOf<std::string>(), &text, json);
    Connect(text, json, builder);
}

void ObjectTarget::Connect(const std::string& text, const JsonValue& json, MachineBuilder& builder) {
    *this = {};
    if (text.starts_with('$')) {
        variable.Connect(text.substr(1), json, builder);
        if (variable.Kind() != VariableKind::Object && variable.Kind() != VariableKind::SceneObject)
            throw JsonReader::Misfit(json, text + " holds no object");
    } else {
        path = text;
        if (builder.machine) root = &builder.machine->Owner();
    }
}

Value FieldRef::Get(const StateAction& action) {
    if (!isBound) return {};
    path.Bind(target.Get(action));
    return path.Get();
}

void FieldRef::Set(const StateAction& action, const Value& value) {
    if (!isBound) return;
    path.Bind(target.Get(action));
    path.Set(Understood(value));
}

Value FieldRef::Understood(const Value& value) const {
    auto* text = std::get_if<std::string>(&value.content);
    const Storage& storage = path.StoredAs();
    if (text && storage.kind == Kind::Reference) return Assets::Load(*text, *storage.type);
    if (!text || (storage.kind != Kind::Color && storage.kind != Kind::Color32)) return value;
    if (std::optional<Color> color = JsonReader::ColorOf(*text)) return *color;
    throw std::invalid_argument("\"" + *text + "\" is no colour");
}

void FieldRef::Check(SceneObject& own) {
    SceneObject* object = isBound ? target.Foresee(own) : nullptr;
    path.Bind(object);
    if (object && !path.IsBound()) throw std::invalid_argument(object->name + " has no component with this field");
}

void FieldRef::Read(const JsonValue& json, MachineBuilder& builder) {
    *this = {};
    if (json.IsNull()) return;
    std::string text;
    builder.Read(StorageOf<std::string>(), &text, json);
    path = FieldPath(json, text);
    target.Connect(path.object, json, builder);
    isBound = true;
}

}
