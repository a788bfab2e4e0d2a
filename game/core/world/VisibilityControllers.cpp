#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/CancelToken.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Task.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"
#include "game/core/world/CanvasVisibilityController.h"
#include "game/core/world/SceneObjectVisibilityController.h"

bool VisiblilityControllerExtensions::IsVisible(const IVisibilityController& controller) {
    return controller.State() == VisiblityState::Visible || controller.State() == VisiblityState::BecomingVisible;
}

Task<> VisiblilityControllerExtensions::WaitStateAsync(Ref<IVisibilityController> controller, VisiblityState state, CancelToken token) {
    while (controller->State() != state) co_await NextFrame(token);
}

void Describe(TypeBuilder<IVisibilityController>& type) { type.Name("Game", "Framework.Utility.IVisibilityController"); }
template struct Registered<IVisibilityController>;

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
    Log::Try([&] { VisibleStateChanged.RaiseAll(this); }, this);
}

void CanvasVisibilityController::Describe(TypeBuilder<CanvasVisibilityController>& type) {
    type.Name("Game", "Framework.Utility.CanvasVisibilityController");
    type.Base<Component, IVisibilityController>();
}
template struct Registered<CanvasVisibilityController>;

VisiblityState SceneObjectVisibilityController::State() const {
    return Owner().IsActive() ? VisiblityState::Visible : VisiblityState::Invisible;
}
void SceneObjectVisibilityController::SetVisible(bool visible) {
    if (Owner().IsActive() == visible) return;
    Owner().SetActive(visible);
    VisibleStateChanged.Raise(this);
}
void SceneObjectVisibilityController::Describe(TypeBuilder<SceneObjectVisibilityController>& type) {
    type.Name("Game", "Framework.Utility.SceneObjectVisibilityController");
    type.Base<Component, IVisibilityController>();
}
template struct Registered<SceneObjectVisibilityController>;
