#include "game/core/visibility/VisibilityControlBehaviour.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"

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
    bool asks = std::any_of(_handles.begin(), _handles.end(),
                            [](const auto& each) { return each && each->Counter().RefCount() > 0; });
    if (!asks) _handle.Dispose();
    else if (!_handle) _handle = Share();
}

RefCounter::Handle VisibilityControlBehaviour::Share() const {
    switch (Action) {
    case VisAction::Hide: return _visibilityControl->GetHideHandle();
    case VisAction::Show: return _visibilityControl->GetShowHandle();
    }
    throw std::out_of_range("Action " + std::to_string(static_cast<int32_t>(Action)));
}

void VisibilityControlBehaviour::Describe(TypeBuilder<VisibilityControlBehaviour>& type) {
    type.Name("Game", "Framework.Utility.VisibilityControlBehaviour");
    type.Base<Component>();
    type.Field("_visibilityControl", &VisibilityControlBehaviour::_visibilityControl);
    type.Field("_handles", &VisibilityControlBehaviour::_handles);
    type.Field("Action", &VisibilityControlBehaviour::Action);
}
template struct Registered<VisibilityControlBehaviour>;
