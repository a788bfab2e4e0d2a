#include "game/core/visibility/CanvasVisibilityController.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/Task.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"
#include "game/core/visibility/SceneObjectVisibilityController.h"

Ref<engine::Canvas> CanvasVisibilityController::Canvas() {
    if (!_canvas) _canvas = Owner().Get<engine::Canvas>();
    return _canvas;
}

void CanvasVisibilityController::Wake() {
    _raycaster = Owner().Get<TouchReceiver>();
    if (!Canvas()) return;
    state = _canvas->IsEnabled() ? VisiblityState::Visible : VisiblityState::Invisible;
    if (_raycaster) _raycaster->SetEnabled(_canvas->IsEnabled());
}

void CanvasVisibilityController::SetVisible(bool visible) {
    if (Canvas()->IsEnabled() == visible) return;
    _canvas->SetEnabled(visible);
    if (_raycaster) _raycaster->SetEnabled(visible);
    state = visible ? VisiblityState::Visible : VisiblityState::Invisible;
    Log::Try([&] { VisibleStateChanged.SafeInvoke(this); }, this);
}

void CanvasVisibilityController::Describe(TypeBuilder<CanvasVisibilityController>& type) {
    type.Name("Game", "Framework.Utility.CanvasVisibilityController");
    type.Base<Component, IVisibilityController>();
}
template struct Registered<CanvasVisibilityController>;
