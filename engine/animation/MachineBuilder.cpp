#include "engine/animation/MachineBuilder.h"
#include "engine/animation/StateAction.h"
#include "engine/animation/Var.h"
#include "engine/content/ContentFile.h"
#include "engine/core/Type.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace engine {

const char* MachineBuilder::VariableIn(const JsonValue& json) {
    auto* text = json.As<std::string>();
    return text && text->size() > 1 && text->front() == '$' ? text->c_str() + 1 : nullptr;
}

const Type* MachineBuilder::DeclaredTypeOf(const std::string& variable) const {
    const JsonValue* all = file.Root().Find("variables");
    const JsonValue* json = all ? all->Find(variable) : nullptr;
    const JsonValue* type = json ? json->Find("object") : nullptr;
    if (json && !type) type = json->Find("array");
    return type && type->As<std::string>() ? &TypeNamed(*type, *type->As<std::string>()) : nullptr;
}

VariableKind MachineBuilder::ReadAny(const JsonValue& json, Value& value) {
    auto read = [&]<class T>(T result, const JsonValue& from, VariableKind kind) {
        Read(StorageOf<T>(), &result, from);
        value = result;
        return kind;
    };
    if (json.As<bool>()) return read(false, json, VariableKind::Bool);
    if (json.As<int64_t>()) return read(0, json, VariableKind::Int);
    if (json.As<double>()) return read(0.0f, json, VariableKind::Float);
    if (json.As<std::string>()) return read(std::string(), json, VariableKind::Text);
    if (auto* list = json.As<JsonValue::List>())
        return list->size() == 2 ? read(Vec2(), json, VariableKind::Vec2) : read(Vec3(), json, VariableKind::Vec3);
    if (auto* color = json.Find("color")) return read(Color(), *color, VariableKind::Color);
    if (auto* material = json.Find("material")) return read(Ref<Material>(), *material, VariableKind::Material);
    if (json.Find("sceneObject")) return VariableKind::SceneObject;
    if (json.Find("array")) return VariableKind::Array;
    if (auto* type = json.Find("object")) {
        const Type& declared = TypeNamed(*type, type->As<std::string>() ? *type->As<std::string>() : "");
        if (auto* name = json.Find("value")) value = ReadArgument(&StorageOf<Ref<Object>>(), *name);
        if (auto object = value.IsNothing() ? nullptr : value.To<Ref<Object>>(); object && !Cast(object, declared))
            throw Misfit(json, "is no " + std::string(declared.Name()));
        return VariableKind::Object;
    }
    throw Misfit(json, "is of no kind that a variable may have");
}

void MachineBuilder::ReadVariable(const std::string& name, const JsonValue& json) {
    Value value;
    auto add = [&]<class T>(std::vector<StateVariable<T>>& list) { list.push_back({name, value.To<T>()}); };
    switch (ReadAny(json, value)) {
    case VariableKind::None: break;
    case VariableKind::Int: return add(variables.ints);
    case VariableKind::Bool: return add(variables.bools);
    case VariableKind::Float: return add(variables.floats);
    case VariableKind::Text: return add(variables.texts);
    case VariableKind::Vec2: return add(variables.vec2s);
    case VariableKind::Vec3: return add(variables.vec3s);
    case VariableKind::Color: return add(variables.colors);
    case VariableKind::SceneObject: return add(variables.sceneObjects);
    case VariableKind::Material: return add(variables.materials);
    case VariableKind::Array: {
        std::vector<Value>& items = variables.arrays.emplace_back(StateVariable<std::vector<Value>>{name}).value;
        const JsonValue* names = json.Find("values");
        if (!names) return;
        const Storage item{Kind::Reference, DeclaredTypeOf(name)};
        if (!item.type || !names->As<JsonValue::List>()) throw Misfit(*names, "is no list of assets of one class");
        for (const JsonValue& each : *names->As<JsonValue::List>()) items.push_back(ReadArgument(&item, each));
        return;
    }
    case VariableKind::Object: {
        ObjectVariable variable;
        variable.name = name;
        variable.value = value.To<Ref<Object>>();
        variable.type = TypeNamed(json, *json.Find("object")->As<std::string>()).fullName;
        variables.objects.push_back(std::move(variable));
        return;
    }
    }
}

StateAction* MachineBuilder::CreateAction(const JsonValue& json) {
    const JsonValue* name = json.Find("type");
    if (!name || !name->As<std::string>()) throw Misfit(json, "has no type");
    const Type& type = TypeNamed(*name, *name->As<std::string>());
    if (!type.Is(TypeOf<StateAction>()) || !type.create) throw Misfit(*name, type.fullName + " is no action");
    auto* action = static_cast<StateAction*>(type.Create());
    for (auto& [key, value] : *json.As<JsonValue::Map>())
        if (key != "type") Try(value, [&] { FillMember(*action, key, value); });
    return action;
}

void MachineBuilder::ReadRecord(const Type& type, void* at, const JsonValue& json) {
    auto read = [&]<class T>(std::type_identity<T>) {
        if (&type != &TypeOf<T>()) return false;
        T checked;  // `at` is null when it is only asked whether the value fits
        (at ? static_cast<T*>(at) : &checked)->Read(json, *this);
        return true;
    };
    auto readOneOf = [&]<class... T>(std::type_identity<T>... types) { return (read(types) || ...); };
    if (!readOneOf(std::type_identity<Var<int>>(), std::type_identity<Var<bool>>(), std::type_identity<Var<float>>(),
                   std::type_identity<Var<std::string>>(), std::type_identity<Var<Vec2>>(),
                   std::type_identity<Var<Vec3>>(), std::type_identity<Var<Color>>(),
                   std::type_identity<Var<Ref<Object>>>(), std::type_identity<Var<Ref<SceneObject>>>(),
                   std::type_identity<Var<Ref<Material>>>(), std::type_identity<Var<std::vector<Value>>>(),
                   std::type_identity<AnyVar>(), std::type_identity<ObjectTarget>(), std::type_identity<FieldRef>()))
        ContentBuilder::ReadRecord(type, at, json);
}

}
