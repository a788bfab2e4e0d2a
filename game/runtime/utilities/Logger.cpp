#include "game/runtime/utilities/Logger.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Color.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"

namespace {
Ref<Logger> runtimeConsole;
const bool consoleMadeAtStart = StartUp::AfterFirstScene(0, Logger::SetInstance);
}

void Logger::SetInstance() {
    if (runtimeConsole) return;
    SceneObject& object = SceneObject::Create("RuntimeConsole");
    Scenes::Preserve(object);
    runtimeConsole = &object.Add<Logger>();
}

Ref<Logger> Logger::Instance() {
    SetInstance();
    return runtimeConsole;
}

void Logger::DevLog(std::string_view text, bool onlyCurrentFrame) {
    if (!onlyCurrentFrame) Log::Info(std::string(text));
}
void Logger::EditorLog(std::string_view text, bool onlyCurrentFrame) { DevLog(text, onlyCurrentFrame); }

// The compiler names a method with its class: "void ZDEDoor::Tap()".
void Logger::StatusLog(std::source_location caller) {
    std::string name = caller.function_name();
    name.erase(std::min(name.find('('), name.size()));
    name.erase(0, name.rfind(' ') + 1);
    size_t border = name.rfind("::");
    std::string type = border == std::string::npos ? "" : name.substr(0, border);
    std::string method = border == std::string::npos ? name : name.substr(border + 2);
    Log::Info("Status == Type:" + type + " Method:" + method + " Line:" + std::to_string(caller.line()), nullptr,
              caller);
}

Ref<Texture> Logger::GetColor(Color color) {
    Texture* texture = Texture::Create(color);
    texture->name = "loggerColor";
    return texture;
}

void Logger::Describe(TypeBuilder<Logger>& type) {
    type.Name("Game", "Logger");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<Logger>;
