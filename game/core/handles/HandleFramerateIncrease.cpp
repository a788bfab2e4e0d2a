#include "game/core/handles/HandleFramerateIncrease.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/frame/FrameLoop.h"

void HandleFramerateIncrease::Do() { _framerate = std::exchange(FrameLoop::targetFramerate, 999); }
void HandleFramerateIncrease::Undo() { FrameLoop::targetFramerate = _framerate; }
void HandleFramerateIncrease::Describe(TypeBuilder<HandleFramerateIncrease>& type) {
    type.Name("Game", "Framework.Utility.HandleFramerateIncrease");
    type.Base<HandleExecuteAction>();
}
template struct Registered<HandleFramerateIncrease>;
