#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "engine/core/Object.h"
#include "engine/scene/fwd.h"

/// Finds things by name, as testers say them: "Living/Floor/Ball", or "Ball" where only one path ends so.
namespace Paths {
std::vector<engine::SceneObject*> All();  // of all scenes, inactive ones too

/// A scene object, or an asset by its own or its class's name. Throws when there is none or more than one.
engine::Object& Find(std::string_view path);

/// The object's component of that class, "Spring#2" for the second one; an asset is its own component.
engine::Object& Component(engine::Object& object, std::string_view name);

std::vector<engine::Object*> Components(engine::Object& object);

/// What a reference to that type means by a path.
engine::Object& Target(std::string_view path, const engine::Type& type);
}
