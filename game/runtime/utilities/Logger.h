#pragma once
#include <source_location>
#include <string_view>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Debug messages of the game, with one lasting object named "RuntimeConsole".
class Logger : public Component {
public:
    static Ref<Logger> Instance();
    static void SetInstance();  // after the first scene has loaded

    static void DevLog(std::string_view text, bool onlyCurrentFrame = false);  // with true: nothing
    static void EditorLog(std::string_view text, bool onlyCurrentFrame = false);
    static void StatusLog(std::source_location caller = std::source_location::current());
    static Ref<Texture> GetColor(Color color);

private:
    static void Describe(TypeBuilder<Logger>& type);
    friend TypeAccess;
};
