#include "game/core/visibility/SceneObjectVisibilityController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"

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
