#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/world/RefCountedVisibilityControl.h"
#include "game/core/world/ScriptableHandle.h"
#include "game/core/world/VisibilityControlBehaviour.h"
#include "game/core/world/VisibilityControllerGetHandle.h"

Ref<IVisibilityController> RefCountedVisibilityControl::UsedController() const {
    return (_controllerSceneObject ? *_controllerSceneObject : Owner()).Get<IVisibilityController>();
}

bool RefCountedVisibilityControl::IsVisible() const {
    return _controller && VisiblilityControllerExtensions::IsVisible(*_controller);
}

void RefCountedVisibilityControl::Wake() {
    _controller = UsedController();
    if (!_controller) {
        Log::Error("Could not get IVisibilityController", this);
        return;
    }
    _hideCounter.CountChanged.Add(this, &RefCountedVisibilityControl::CountChanged);
    _showCounter.CountChanged.Add(this, &RefCountedVisibilityControl::CountChanged);
}

void RefCountedVisibilityControl::Start() { CountChanged(nullptr, 0); }

void RefCountedVisibilityControl::OnDestroyed() {
    _hideCounter.CountChanged.Remove(this, &RefCountedVisibilityControl::CountChanged);
    _showCounter.CountChanged.Remove(this, &RefCountedVisibilityControl::CountChanged);
}

void RefCountedVisibilityControl::CountChanged(RefCounter*, uint32_t) {
    if (_controller) _controller->SetVisible((_showCounter.RefCount() > 0 || _visibleByDefault) && _hideCounter.RefCount() == 0);
}

void RefCountedVisibilityControl::Describe(TypeBuilder<RefCountedVisibilityControl>& type) {
    type.Name("Game", "Framework.Utility.RefCountedVisibilityControl");
    type.Base<Component>();
    type.Field("_visibleByDefault", &RefCountedVisibilityControl::_visibleByDefault);
    type.Field("_controllerSceneObject", &RefCountedVisibilityControl::_controllerSceneObject);
}
template struct Registered<RefCountedVisibilityControl>;

void VisibilityControlBehaviour::Start() {
    if (!_visibilityControl) _visibilityControl = Owner().Get<RefCountedVisibilityControl>();
    for (const Ref<ScriptableHandle>& handle : _handles)
        if (handle) handle->Counter().CountChanged.Add(this, &VisibilityControlBehaviour::CountChanged);
}

void VisibilityControlBehaviour::OnDestroyed() {
    for (const Ref<ScriptableHandle>& handle : _handles)
        if (handle) handle->Counter().CountChanged.Remove(this, &VisibilityControlBehaviour::CountChanged);
    _handle.Dispose();
}

void VisibilityControlBehaviour::CountChanged(RefCounter*, uint32_t) {
    bool asks = std::any_of(_handles.begin(), _handles.end(), [](const auto& each) { return each && each->Counter().RefCount() > 0; });
    if (!asks) _handle.Dispose();
    else if (!_handle) _handle = Action == VisAction::Show ? _visibilityControl->GetShowHandle() : _visibilityControl->GetHideHandle();
}

void VisibilityControlBehaviour::Describe(TypeBuilder<VisibilityControlBehaviour>& type) {
    type.Name("Game", "Framework.Utility.VisibilityControlBehaviour");
    type.Base<Component>();
    type.Field("_visibilityControl", &VisibilityControlBehaviour::_visibilityControl);
    type.Field("_handles", &VisibilityControlBehaviour::_handles);
    type.Field("Action", &VisibilityControlBehaviour::Action);
}
template struct Registered<VisibilityControlBehaviour>;

void Describe(TypeBuilder<VisAction>& type) {
    type.Name("Game", "Framework.Utility.VisAction");
    type.Choice("Hide", VisAction::Hide);
    type.Choice("Show", VisAction::Show);
}
template struct Registered<VisAction>;

Ref<IVisibilityController> VisibilityControllerGetHandle::UsedController() const { return Owner().Get<IVisibilityController>(); }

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
