/*
 * Finds objects by path, shows them and their fields, changes fields and calls methods for the
 * driver. Paths lead to an object and then to one of its components, whose type description
 * supplies the fields and methods by name. `Find` and `Get` share `Report`, which adds where an
 * object is seen on the screen, and `Set` and `Call` leave the fitting of JSON to `Given`. Errors
 * leave as exceptions, except in `CallWith`, which turns a misfit into a reason so that another
 * method can be tried.
 */
#include <algorithm>
#include <functional>
#include <stdexcept>
#include "app/driver/Commands.h"
#include "app/driver/Given.h"
#include "app/driver/Paths.h"
#include "engine/core/Type.h"
#include "engine/core/math/Box.h"
#include "engine/core/math/Rect.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/order/DrawOrder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "game/core/objects/IInput.h"
#include "game/core/objects/PhysicsLayer.h"

using namespace engine;

/// What lies on a shelf or sits on a sofa has a box of its own.
static bool IsPartOf(const SceneObject& object, const Renderer& renderer) {
    // Climbs from the renderer up to the object, without looking at the object itself. Anything in
    // between that takes input owns the renderer, so a cup with an `IInput` does not enlarge the
    // shelf under it. A renderer on the object itself ends the loop at once and is a part.
    for (const Transform* place = &renderer.Place(); place && place != &object.Place(); place = place->Parent())
        if (place->Owner().Get<IInput>()) return false;
    return true;
}

/// The part of the object on the screen, in pixels; its size is 0 when nobody can see it. Without a picture of
/// its own it is as large as the area that notices a finger, like the hand of a doll, or else as what it holds.
static Rect VisibleBox(const SceneObject& object) {
    Ref<Camera> camera = Camera::Main();
    // The box starts inside out, so the first `include` sets both corners; if none comes, the test
    // at the end finds it empty.
    Vec2 min = Screen::Size(), max;
    auto include = [&](Vec2 low, Vec2 high) {
        min = {std::min(min.x, low.x), std::min(min.y, low.y)};
        max = {std::max(max.x, high.x), std::max(max.y, high.y)};
    };
    std::vector<Ref<Renderer>> renderers;
    object.AllBelow(renderers, Inactive::Include);  // what is hidden has a picture all the same
    auto isPart = [&](const Ref<Renderer>& renderer) { return IsPartOf(object, *renderer); };
    // Three cases: with parts of its own, only those count; without, an active object is measured
    // by its collider; failing that, all renderers below stay in the list.
    if (std::any_of(renderers.begin(), renderers.end(), isPart)) {
        std::erase_if(renderers, std::not_fn(isPart));
    } else if (auto area = object.Get<Collider>(); area && camera && object.IsActiveInHierarchy()) {
        // What the object holds must not widen the area of its collider.
        renderers.clear();
        include(camera->WorldToScreen(area->Bounds().Min()), camera->WorldToScreen(area->Bounds().Max()));
    }
    for (Renderer* renderer : renderers) {
        // A negative number means no place in the drawing order, so the renderer adds nothing.
        if (DrawOrder::NumberOf(*renderer) < 0) continue;
        Ref<Canvas> canvas = Canvas::Root(renderer->Owner());
        bool isOverlay = canvas && canvas->place == CanvasPlace::Screen;  // there the world is the screen
        bool isOnTop = renderer->Owner().Layer() == PhysicsLayer::OnTop;  // a second camera with the same view draws it
        // An overlay skips the camera's tests. Other renderers must be visible and either lie in
        // the layer on top or be shown by the main camera.
        if (!isOverlay && (!renderer->IsVisible() || !(isOnTop || camera->Shows(*renderer)))) continue;
        Box box = renderer->WorldBounds();
        if (isOverlay) include(box.Min(), box.Max());
        else include(camera->WorldToScreen(box.Min()), camera->WorldToScreen(box.Max()));
    }
    // Cuts the box to the screen: one from -20 to 100 is reported as 0 to 100.
    min = {std::max(min.x, 0.f), std::max(min.y, 0.f)};
    max = {std::min(max.x, Screen::Size().x), std::min(max.y, Screen::Size().y)};
    // Covers both a box that lies wholly outside and one that was never filled.
    if (min.x >= max.x || min.y >= max.y) return {};
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

// Writes into a map that the caller has opened and will close, so that `Get` can add the
// components to it. For anything but a scene object, the path is all there is to tell.
static void Report(const Object& object, Answer& answer) {
    answer.Name("path");
    answer.Path(&object);
    auto* placed = dynamic_cast<const SceneObject*>(&object);
    if (!placed) return;
    answer.Name("position");
    answer.Plain(placed->Place().WorldPosition());
    answer.Name("active");
    answer.Bool(placed->IsActiveInHierarchy());
    answer.Name("screen");
    Rect box = VisibleBox(*placed);
    // `VisibleBox` gives either an empty box or one with both sides above 0, so the width alone
    // decides.
    if (box.width > 0) answer.Plain(box);
    else answer.Null();
}

static const FieldInfo& FieldOf(const Object& component, const std::string& name) {
    if (const FieldInfo* field = TypeOf(component).Field(name)) return *field;
    throw std::invalid_argument(std::string(TypeOf(component).Name()) + " has no field " + name);
}

void Commands::Find(Words& words, Answer& answer) {
    // The whole rest of the line is one text, spaces included, and may match anywhere in a path.
    // An empty one matches every object.
    std::string text = words.Rest();
    answer.BeginList();
    for (SceneObject* object : Paths::All()) {
        if (object->Path().find(text) == std::string::npos) continue;
        answer.BeginMap();
        Report(*object, answer);
        answer.EndMap();
    }
    answer.EndList();
}

static void ReportVector(Vec3 vector, Answer& answer) {
    answer.BeginList();
    for (float value : {vector.x, vector.y, vector.z}) answer.Float(value);
    answer.EndList();
}

void Commands::Get(Words& words, Answer& answer) {
    Object& object = Paths::Find(words.Next("a path"));
    // The number of words sets the depth: a path alone gives a summary with the component names, a
    // component gives all its members, and a further word gives a single value.
    if (words.IsEmpty()) {
        answer.BeginMap();
        Report(object, answer);
        answer.Name("components");
        answer.BeginList();
        for (Object* component : Paths::Components(object)) answer.Text(TypeOf(*component).Name());
        answer.EndList();
        return answer.EndMap();
    }
    Object& component = Paths::Component(object, words.Next("a component"));
    // `enabled`, like `scale` and `angles` below, is tried before the described fields and wins
    // over one of the same name. The cast comes before `TakeIf`, so the word is left for the field
    // lookup when the component cannot be switched.
    if (auto* switchable = dynamic_cast<Component*>(&component); switchable && words.TakeIf("enabled"))
        return answer.Bool(switchable->IsEnabled());
    if (auto* place = dynamic_cast<Transform*>(&component)) {
        if (words.TakeIf("scale")) return ReportVector(place->Scale(), answer);
        if (words.TakeIf("angles")) return ReportVector(place->Angles(), answer);
    }
    if (!words.IsEmpty()) {
        const FieldInfo& field = FieldOf(component, words.Next("a field"));
        // The value is only lent for the length of the callback, so it is written to the answer
        // right there.
        return field.Read(&component, [&](const void* value) { answer.Described(*field.storage, value); });
    }
    answer.BeginMap();
    answer.Members(TypeOf(component), &component);
    answer.EndMap();
}

void Commands::Set(Words& words, Answer&) {
    Object& object = Paths::Find(words.Next("a path"));
    Object& component = Paths::Component(object, words.Next("a component"));
    const FieldInfo& field = FieldOf(component, words.Next("a field"));
    // The rest of the line is the value, so JSON with spaces needs no quoting. It is checked in
    // full before the field changes.
    Given::Set(component, field, words.RestAsJson("a value"));
}

/// False when the method takes other ones.
static bool CallWith(Object& object, const MethodInfo& method, const JsonValue::List& given, std::string& reason,
                     Answer& answer) {
    if (given.size() != method.parameters.size()) return false;
    std::vector<Value> arguments;
    // Only the conversion is guarded: a misfit lets the caller go on to another method. An
    // exception from the method itself passes through and becomes the driver's error.
    try {
        for (size_t i = 0; i < given.size(); ++i) {
            // A parameter without a description cannot be built from JSON.
            if (!method.parameters[i]) throw std::invalid_argument("takes what cannot be written here");
            arguments.push_back(Given::Argument(*method.parameters[i], given[i]));
        }
    } catch (const std::exception& misfit) {
        reason = misfit.what();
        return false;
    }
    Value result;
    if (!method.Call(object, arguments, result)) return false;
    answer.Any(result);
    return true;
}

void Commands::Call(Words& words, Answer& answer) {
    Object& object = Paths::Find(words.Next("a path"));
    Object& component = Paths::Component(object, words.Next("a component"));
    std::string name = words.Next("a method"), reason = "takes other arguments";
    // No words mean an empty list, that is, a call without arguments.
    JsonValue given = words.IsEmpty() ? JsonValue{JsonValue::List()} : words.RestAsJson("arguments");
    // Asked first, so that a misspelt name gets its own message rather than one about arguments.
    if (!TypeOf(component).Method(name))
        throw std::invalid_argument(std::string(TypeOf(component).Name()) + " has no method " + name);
    // The component's own methods come before inherited ones, and the first of that name whose
    // parameters fit is called.
    for (const Type* type = &TypeOf(component); type; type = type->base)
        for (const MethodInfo& method : type->methods) {
            if (method.name != name) continue;
            // A list holds all arguments; a single one may also stand alone.
            if (auto* list = given.As<JsonValue::List>(); list && CallWith(component, method, *list, reason, answer))
                return;
            // The whole value is tried as one argument. `[1, 2, 3]` for a method that takes a Vec3
            // fails above, with three values for one parameter, and fits here as a single vector.
            if (CallWith(component, method, {given}, reason, answer)) return;
        }
    // Tells the latest misfit, or the default text if the number of arguments was never right.
    throw std::invalid_argument(name + ": " + reason);
}
