#include "game/core/world/HandleExecuteAction.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/FrameLoop.h"
#include "game/core/world/ScriptableHandle.h"

void HandleExecuteAction::Start() {
    if (!_handle) return;
    _handle->Counter().CountChanged.Add(this, &HandleExecuteAction::CountChanged);
    CountChanged(&_handle->Counter(), _handle->Counter().RefCount());
}

void HandleExecuteAction::OnDestroyed() {
    if (_handle) _handle->Counter().CountChanged.Remove(this, &HandleExecuteAction::CountChanged);
    if (std::exchange(_done, false)) Undo();           // or the next scene would be stuck with it
}

void HandleExecuteAction::CountChanged(RefCounter*, uint32_t count) {
    if (_done == (count > 0)) return;
    _done = count > 0;
    if (_done) Do();
    else Undo();
}

void HandleExecuteAction::Describe(TypeBuilder<HandleExecuteAction>& type) {
    type.Name("Game", "Framework.Utility.HandleExecuteAction");
    type.Base<Component>();
    type.Field("_handle", &HandleExecuteAction::_handle);
}
template struct Registered<HandleExecuteAction>;

void HandleDisableCameraRendering::Start() {
    if (!_camera) _camera = Camera::Main();
    if (!_camera) return;
    _mask = _camera->cullingMask;
    HandleExecuteAction::Start();
}
void HandleDisableCameraRendering::Do() { _camera->cullingMask = {}; }
void HandleDisableCameraRendering::Undo() {
    if (_camera) _camera->cullingMask = _mask;
}
void HandleDisableCameraRendering::Describe(TypeBuilder<HandleDisableCameraRendering>& type) {
    type.Name("Game", "Framework.Utility.HandleDisableCameraRendering");
    type.Base<HandleExecuteAction>();
    type.Field("_camera", &HandleDisableCameraRendering::_camera);
}
template struct Registered<HandleDisableCameraRendering>;

void HandleDisablePhysics::Do() { Physics::SetRunning(false); }
void HandleDisablePhysics::Undo() { Physics::SetRunning(true); }
void HandleDisablePhysics::Describe(TypeBuilder<HandleDisablePhysics>& type) {
    type.Name("Game", "Framework.Utility.HandleDisablePhysics");
    type.Base<HandleExecuteAction>();
}
template struct Registered<HandleDisablePhysics>;

void HandleFramerateIncrease::Do() { _framerate = std::exchange(FrameLoop::targetFramerate, 999); }
void HandleFramerateIncrease::Undo() { FrameLoop::targetFramerate = _framerate; }
void HandleFramerateIncrease::Describe(TypeBuilder<HandleFramerateIncrease>& type) {
    type.Name("Game", "Framework.Utility.HandleFramerateIncrease");
    type.Base<HandleExecuteAction>();
}
template struct Registered<HandleFramerateIncrease>;
