#include "game/core/visibility/VisibilityControllerGetHandle.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/core/visibility/VisibilityControlBehaviour.h"

void Describe(TypeBuilder<VisAction>& type) {
    type.Name("Game", "Framework.Utility.VisAction");
    type.Choice("Hide", VisAction::Hide);
    type.Choice("Show", VisAction::Show);
}
template struct Registered<VisAction>;

Ref<IVisibilityController> VisibilityControllerGetHandle::UsedController() const {
    return Owner().Get<IVisibilityController>();
}

void VisibilityControllerGetHandle::Start() {
    _controller = UsedController();
    if (!_controller) {
        Log::Error("Could not get IVisibilityController", this);
        return;
    }
    _controller->VisibleStateChanged.Add(this, &VisibilityControllerGetHandle::VisibleStateChanged);
    VisibleStateChanged(_controller);
}

void VisibilityControllerGetHandle::OnDestroyed() {
    if (_controller) _controller->VisibleStateChanged.Remove(this, &VisibilityControllerGetHandle::VisibleStateChanged);
    _uniqueHandleList.DisposeHandles();
}

void VisibilityControllerGetHandle::VisibleStateChanged(IVisibilityController* controller) {
    if (!VisiblilityControllerExtensions::IsVisible(*controller)) return _uniqueHandleList.DisposeHandles();
    for (const Ref<ScriptableHandle>& handle : _showCounters)
        if (handle) _uniqueHandleList.Add(handle->Counter());
}

void VisibilityControllerGetHandle::Describe(TypeBuilder<VisibilityControllerGetHandle>& type) {
    type.Name("Game", "Framework.Utility.VisibilityControllerGetHandle");
    type.Base<Component>();
    type.Field("_showCounters", &VisibilityControllerGetHandle::_showCounters);
}
template struct Registered<VisibilityControllerGetHandle>;
