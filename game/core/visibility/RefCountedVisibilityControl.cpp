#include "game/core/visibility/RefCountedVisibilityControl.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/visibility/VisibilityControlBehaviour.h"
#include "game/core/visibility/VisibilityControllerGetHandle.h"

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
    if (_controller)
        _controller->SetVisible((_showCounter.RefCount() > 0 || _visibleByDefault) && _hideCounter.RefCount() == 0);
}

void RefCountedVisibilityControl::Describe(TypeBuilder<RefCountedVisibilityControl>& type) {
    type.Name("Game", "Framework.Utility.RefCountedVisibilityControl");
    type.Base<Component>();
    type.Field("_visibleByDefault", &RefCountedVisibilityControl::_visibleByDefault);
    type.Field("_controllerSceneObject", &RefCountedVisibilityControl::_controllerSceneObject);
}
template struct Registered<RefCountedVisibilityControl>;
