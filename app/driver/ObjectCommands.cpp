#include <algorithm>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "app/driver/Described.h"
#include "app/driver/Paths.h"
#include "engine/core/Box.h"
#include "engine/core/Type.h"
#include "engine/core/Vec4.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

using namespace engine;

/// The part of the object on the screen, in pixels; null when nobody can see it.
static JsonValue VisibleBox(const SceneObject& object) {
    Ref<Camera> camera = Camera::Main();
    std::vector<Ref<Renderer>> renderers;
    object.AllBelow(renderers);
    Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    for (Renderer* renderer : renderers) {
        if (!renderer->IsEnabled() || !renderer->IsVisible()) continue;
        Box box = renderer->WorldBounds();
        Vec2 low = camera->WorldToScreen(box.Min()), high = camera->WorldToScreen(box.Max());
        min = {std::min(min.x, low.x), std::min(min.y, low.y)};
        max = {std::max(max.x, high.x), std::max(max.y, high.y)};
    }
    Vec2 screen = Device::Current().screen;
    min = {std::max(min.x, 0.f), std::max(min.y, 0.f)};
    max = {std::min(max.x, screen.x), std::min(max.y, screen.y)};
    if (min.x >= max.x || min.y >= max.y) return {};
    Vec4 box{min.x, min.y, max.x - min.x, max.y - min.y};
    return Described::ToJson(StorageOf<Vec4>(), &box);
}

static JsonValue::Map Picture(const Object& object) {
    JsonValue::Map picture{{"path", Described::Path(&object)}};
    auto* placed = dynamic_cast<const SceneObject*>(&object);
    if (!placed) return picture;
    Vec3 position = placed->Place().WorldPosition();
    picture.emplace_back("position", Described::ToJson(StorageOf<Vec3>(), &position));
    picture.emplace_back("active", JsonValue{placed->IsActiveInHierarchy()});
    picture.emplace_back("screen", VisibleBox(*placed));
    return picture;
}

static const FieldInfo& FieldOf(const Object& component, const std::string& name) {
    if (const FieldInfo* field = TypeOf(component).Field(name)) return *field;
    throw std::invalid_argument(std::string(TypeOf(component).Name()) + " has no field " + name);
}

static JsonValue ReadField(Object& component, const FieldInfo& field) {
    JsonValue value;
    field.Read(&component, [&](const void* stored) { value = Described::ToJson(*field.storage, stored); });
    return value;
}

JsonValue Commands::Find(Words& words) {
    std::string text = words.Rest();
    JsonValue::List found;
    for (SceneObject* object : Paths::All())
        if (object->Path().find(text) != std::string::npos) found.push_back({Picture(*object)});
    return {found};
}

JsonValue Commands::Get(Words& words) {
    Object& object = Paths::Find(words.Next("a path"));
    if (words.IsEmpty()) {
        JsonValue::Map picture = Picture(object);
        JsonValue::List components;
        if (auto* owner = dynamic_cast<SceneObject*>(&object))
            for (Component* component : owner->Components()) components.push_back({std::string(TypeOf(*component).Name())});
        else components.push_back({std::string(TypeOf(object).Name())});
        picture.emplace_back("components", JsonValue{components});
        return {picture};
    }
    Object& component = Paths::Component(object, words.Next("a component"));
    if (!words.IsEmpty()) return ReadField(component, FieldOf(component, words.Next("a field")));
    JsonValue::Map fields;
    for (const Type* type = &TypeOf(component); type; type = type->base)
        for (const FieldInfo& field : type->fields) fields.emplace_back(field.name, ReadField(component, field));
    return {fields};
}

JsonValue Commands::Set(Words& words) {
    Object& component = Paths::Component(Paths::Find(words.Next("a path")), words.Next("a component"));
    const FieldInfo& field = FieldOf(component, words.Next("a field"));
    JsonValue value = words.RestAsJson("a value");
    field.Write(&component, [&](void* stored) { Described::FromJson(value, *field.storage, stored); });
    return {};
}

/// Everything that an argument in JSON can mean: a text also names an object, numbers in a list are a vector or colour.
static std::vector<Value> Meanings(const JsonValue& json) {
    if (auto* flag = std::get_if<bool>(&json.content)) return {*flag};
    if (auto* whole = std::get_if<int64_t>(&json.content)) return {*whole};
    if (auto* number = std::get_if<double>(&json.content)) return {*number};
    if (auto* text = std::get_if<std::string>(&json.content)) {
        std::vector<Value> meanings{*text};
        try {
            Object& object = Paths::Find(*text);
            meanings.push_back(&object);
            if (auto* owner = dynamic_cast<SceneObject*>(&object))
                for (Component* component : owner->Components()) meanings.push_back(component);
        } catch (const std::invalid_argument&) {
        }
        return meanings;
    }
    if (auto* list = std::get_if<JsonValue::List>(&json.content)) {
        Color color;
        Described::FromJson(json, StorageOf<Color>(), &color);
        if (list->size() == 2) return {Vec2{color.r, color.g}, Vec3{color.r, color.g}};
        if (list->size() == 3) return {Vec3{color.r, color.g, color.b}, color};
        return {color};
    }
    return {Value()};
}

/// Tries all meanings of the arguments from `index` on until a method takes them.
static bool TryMeanings(Object& object, const std::string& method, const JsonValue::List& arguments, std::vector<Value>& chosen, Value& result) {
    if (chosen.size() == arguments.size()) return TryCall(object, method, chosen, result);
    for (const Value& meaning : Meanings(arguments[chosen.size()])) {
        chosen.push_back(meaning);
        if (TryMeanings(object, method, arguments, chosen, result)) return true;
        chosen.pop_back();
    }
    return false;
}

JsonValue Commands::Call(Words& words) {
    Object& component = Paths::Component(Paths::Find(words.Next("a path")), words.Next("a component"));
    std::string method = words.Next("a method");
    if (!TypeOf(component).Method(method)) throw std::invalid_argument(std::string(TypeOf(component).Name()) + " has no method " + method);
    JsonValue given = words.IsEmpty() ? JsonValue{JsonValue::List()} : words.RestAsJson("arguments");
    Value result;
    std::vector<Value> chosen;
    auto* list = std::get_if<JsonValue::List>(&given.content);
    // A list holds the arguments, but a single vector may stand alone, too.
    if ((list && TryMeanings(component, method, *list, chosen, result)) || TryMeanings(component, method, {given}, chosen = {}, result))
        return Described::ToJson(result);
    throw std::invalid_argument(method + " does not take these arguments");
}
