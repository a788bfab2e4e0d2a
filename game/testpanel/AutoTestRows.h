#pragma once
#include <string>
#include <string_view>
#include "engine/core/MethodCall.h"
#include "game/core/Engine.h"

/// What the pages of the panel do with their rows and buttons.
namespace AutoTestRows {
SceneObject& Add(const SceneObject& blueprint, const Transform& parent, const std::string& name);
void Clear(const Transform& parent);
void SetText(const SceneObject& row, const std::string& text);  // of its first label
Picture& PictureOf(const SceneObject& row);                     // on its first child
void Bind(Button& button, MethodCall onClick);
std::string Without(std::string name, std::string_view part);  // every occurrence
}
