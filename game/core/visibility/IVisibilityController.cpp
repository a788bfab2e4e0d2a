#include "game/core/visibility/IVisibilityController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"

bool VisiblilityControllerExtensions::IsVisible(const IVisibilityController& controller) {
    return controller.State() == VisiblityState::Visible || controller.State() == VisiblityState::BecomingVisible;
}

Task<> VisiblilityControllerExtensions::WaitStateAsync(Ref<IVisibilityController> controller, VisiblityState state,
                                                       CancelToken token) {
    while (controller->State() != state) co_await NextFrame(token);
}

void Describe(TypeBuilder<IVisibilityController>& type) {
    type.Name("Game", "Framework.Utility.IVisibilityController");
}
template struct Registered<IVisibilityController>;
