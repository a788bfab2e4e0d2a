/*
 * Turns the names written in scripts into scene objects, assets and components. A path is matched
 * against the paths of all loaded objects, where a full match beats an ending, and the room on
 * screen settles ties. Assets come next, and a "#2" at the end is read as a number only when
 * nothing bears the whole name. What cannot be settled ends in an exception that says why.
 */
#include "app/driver/Paths.h"
#include <algorithm>
#include <stdexcept>
#include "engine/content/ContentBuilder.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"

using namespace engine;

namespace {

[[noreturn]] void Refuse(std::string text) { throw std::invalid_argument(std::move(text)); }

// The ending has to begin at a slash or at the very start: "Floor/Ball" fits "Living/Floor/Ball",
// but "Ball" does not fit "Living/BigBall".
bool EndsWithNames(const std::string& path, std::string_view ending) {
    return path.ends_with(ending) && (path.size() == ending.size() || path[path.size() - ending.size() - 1] == '/');
}

// Walks up the base types, so a component also answers to the name of a class it derives from.
bool IsCalled(const Object& object, std::string_view name) {
    for (const Type* type = &TypeOf(object); type; type = type->base)
        if (type->Name() == name || type->fullName == name) return true;
    return false;
}

/// "Name#2" becomes the name and 2.
int TakeNumber(std::string_view& name) {
    size_t mark = name.rfind('#');
    if (mark == name.npos || mark + 1 == name.size()) return 1;
    int number = 0;
    for (char digit : name.substr(mark + 1)) {
        // The check comes before the next digit is added, so the number stays at 99999 or less and
        // cannot overflow. With no proper number the name is left whole and counts as the first.
        if (digit < '0' || digit > '9' || number > 9999) return 1;
        number = number * 10 + digit - '0';
    }
    name = name.substr(0, mark);
    return number;
}

std::vector<SceneObject*> AllCalled(std::string_view path) {
    std::vector<SceneObject*> exact, ending;
    for (SceneObject* object : Paths::All()) {
        // A cheap test that spares building the full path of objects that cannot match.
        if (!path.ends_with(object->name)) continue;
        std::string own = object->Path();
        if (own == path) exact.push_back(object);
        if (EndsWithNames(own, path)) ending.push_back(object);
    }
    return exact.empty() ? ending : exact;
}

/// So that a new room does not spoil the short names in the scripts of the others.
SceneObject* OnlyOneInThisRoom(std::vector<SceneObject*> objects) {
    // Works on its own copy of the list, so that Find can still name all the candidates when this
    // gives null.
    auto camera = ZDCameraManager::Instance();
    if (!camera || !camera->CurrentRoom()) return nullptr;
    const std::string room = camera->CurrentRoom()->RoomName + "/";
    std::erase_if(objects, [&](SceneObject* object) { return !object->Path().starts_with(room); });
    return objects.size() == 1 ? objects.front() : nullptr;
}

}

std::vector<SceneObject*> Paths::All() {
    std::vector<Ref<Transform>> places;
    Scenes::All(places, Where::Loaded, Inactive::Include);
    std::vector<SceneObject*> objects;
    for (Transform* place : places) objects.push_back(&place->Owner());
    return objects;
}

Object& Paths::Find(std::string_view path) {
    auto found = AllCalled(path);
    if (found.size() == 1) return *found[0];
    if (found.size() > 1) {
        if (SceneObject* here = OnlyOneInThisRoom(found)) return *here;
        std::string text =
            std::to_string(found.size()) + " objects are called " + std::string(path) + " (add #1, #2, ...):";
        for (size_t i = 0; i < std::min<size_t>(found.size(), 5); ++i) text += " " + found[i]->Path();
        Refuse(text);
    }
    if (Object* asset = Assets::Load(path, TypeOf<Asset>())) return *asset;
    for (Object* asset : Assets::Loaded())
        if (dynamic_cast<Asset*>(asset) && TypeOf(*asset).Name() == path) return *asset;
    std::string_view name = path;
    size_t number = static_cast<size_t>(TakeNumber(name));
    // The name differs from the path only if a number was cut off. "Ball#2" takes found[1]; "#0"
    // is refused, as it would reach before the first.
    if (name != path && (found = AllCalled(name)).size() >= number && number) return *found[number - 1];
    Refuse("there is no " + std::string(path));
}

std::vector<Object*> Paths::Components(Object& object) {
    if (auto* owner = dynamic_cast<SceneObject*>(&object))
        return {owner->Components().begin(), owner->Components().end()};
    return {&object};
}

Object& Paths::Component(Object& object, std::string_view name) {
    std::string_view type = name;
    int number = TakeNumber(type);
    // Counts down over the matching components only, so "Spring#2" passes the first match and
    // returns when the number reaches 0 at the second.
    for (Object* component : Components(object))
        if (IsCalled(*component, type) && --number == 0) return *component;
    Refuse(object.Path() + " has no " + std::string(name));
}

Object& Paths::Target(std::string_view path, const Type& type) {
    // The number is cut off before the search, so here it picks a part of the object and not one
    // of several objects with the same name.
    int number = TakeNumber(path);
    Object& object = Find(path);
    if (Object* part = PartOf(object, type, number)) return *part;
    Refuse(std::string(path) + " is no " + type.fullName);
}
