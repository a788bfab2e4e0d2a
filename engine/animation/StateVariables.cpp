#include "engine/animation/StateVariables.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace engine {

VariableKind StateVariables::KindOf(const std::string& name) const {
    int number = 0;
    VariableKind kind = VariableKind::None;
    const_cast<StateVariables&>(*this).ForEachList([&](auto& list) {
        ++number;
        for (const auto& variable : list)
            if (variable.name == name && kind == VariableKind::None) kind = static_cast<VariableKind>(number);
    });
    return kind;
}

Value StateVariables::Get(const std::string& name) const {
    Value value;
    const_cast<StateVariables&>(*this).ForEachList([&](auto& list) {
        for (const auto& variable : list)
            if (variable.name == name && value.IsNothing()) value = Value::From(variable.value);
    });
    return value;
}

bool StateVariables::Set(const std::string& name, const Value& value) {
    bool isSet = false;
    ForEachList([&](auto& list) {
        for (auto& variable : list) {
            using T = std::remove_reference_t<decltype(variable.value)>;
            if constexpr (std::is_same_v<T, std::vector<Value>>) continue;
            else if (variable.name == name && !isSet && value.Fits<T>()) {
                variable.value = value.To<T>();
                isSet = true;
            }
        }
    });
    return isSet;
}

namespace {
template <class T> void DescribeVariable(TypeBuilder<T>& type, const char* name) {
    type.Name("Engine", name);
    type.Field("name", &T::name);
    type.Field("value", &T::value);
}
}

void Describe(TypeBuilder<StateVariable<int>>& type) { DescribeVariable(type, "IntVariable"); }
void Describe(TypeBuilder<StateVariable<bool>>& type) { DescribeVariable(type, "BoolVariable"); }
void Describe(TypeBuilder<StateVariable<float>>& type) { DescribeVariable(type, "FloatVariable"); }
void Describe(TypeBuilder<StateVariable<std::string>>& type) { DescribeVariable(type, "TextVariable"); }
void Describe(TypeBuilder<StateVariable<Vec2>>& type) { DescribeVariable(type, "Vec2Variable"); }
void Describe(TypeBuilder<StateVariable<Vec3>>& type) { DescribeVariable(type, "Vec3Variable"); }
void Describe(TypeBuilder<StateVariable<Color>>& type) { DescribeVariable(type, "ColorVariable"); }
void Describe(TypeBuilder<StateVariable<Ref<SceneObject>>>& type) { DescribeVariable(type, "SceneObjectVariable"); }
void Describe(TypeBuilder<StateVariable<Ref<Material>>>& type) { DescribeVariable(type, "MaterialVariable"); }
void Describe(TypeBuilder<ObjectVariable>& type) {
    DescribeVariable(type, "ObjectVariable");
    type.Field("type", &ObjectVariable::type);
}

void Describe(TypeBuilder<StateVariables>& type) {  // without arrays: machines fill them anew
    type.Name("Engine", "StateVariables");
    type.Field("ints", &StateVariables::ints);
    type.Field("bools", &StateVariables::bools);
    type.Field("floats", &StateVariables::floats);
    type.Field("texts", &StateVariables::texts);
    type.Field("vec2s", &StateVariables::vec2s);
    type.Field("vec3s", &StateVariables::vec3s);
    type.Field("colors", &StateVariables::colors);
    type.Field("objects", &StateVariables::objects);
    type.Field("sceneObjects", &StateVariables::sceneObjects);
    type.Field("materials", &StateVariables::materials);
}

}

template struct Registered<engine::StateVariable<int>>;
template struct Registered<engine::StateVariable<bool>>;
template struct Registered<engine::StateVariable<float>>;
template struct Registered<engine::StateVariable<std::string>>;
template struct Registered<engine::StateVariable<engine::Vec2>>;
template struct Registered<engine::StateVariable<engine::Vec3>>;
template struct Registered<engine::StateVariable<engine::Color>>;
template struct Registered<engine::StateVariable<engine::Ref<engine::SceneObject>>>;
template struct Registered<engine::StateVariable<engine::Ref<engine::Material>>>;
template struct Registered<engine::ObjectVariable>;
template struct Registered<engine::StateVariables>;
