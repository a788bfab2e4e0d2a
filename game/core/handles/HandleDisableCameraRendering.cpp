#include "game/core/handles/HandleDisableCameraRendering.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"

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
