#pragma once
#include <string>
#include <string_view>
#include "engine/core/Ref.h"
#include "engine/core/Value.h"
#include "game/core/Engine.h"

/// What the pages of the panel do with their rows and buttons.
namespace AutoTestRows {
SceneObject& Add(const SceneObject& blueprint, const Transform& parent, const std::string& name);
void Clear(const Transform& parent);
void SetText(const SceneObject& row, const std::string& text);  // of its first label
Picture& PictureOf(const SceneObject& row);                     // on its first child
/// A click calls a described method, with an argument or without.
void Bind(Button& button, Object& target, const std::string& method, Value with = {});
std::string Without(std::string name, std::string_view part);  // every occurrence
}
