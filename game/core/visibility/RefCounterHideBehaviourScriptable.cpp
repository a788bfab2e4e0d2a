#include "game/core/visibility/RefCounterHideBehaviourScriptable.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/visibility/RefCountedHideBehaviour.h"

void RefCounterHideBehaviourScriptable::Start() {
    for (const Ref<ScriptableHandle>& handle : _handles)
        if (handle) handle->Counter().CountChanged.Add(this, &RefCounterHideBehaviourScriptable::CountChanged);
    _refCountedHideBehaviour = Owner().Get<RefCountedHideBehaviour>();
    CountChanged(nullptr, 0);
}
void RefCounterHideBehaviourScriptable::OnDestroyed() {
    for (const Ref<ScriptableHandle>& handle : _handles)
        if (handle) handle->Counter().CountChanged.Remove(this, &RefCounterHideBehaviourScriptable::CountChanged);
}
void RefCounterHideBehaviourScriptable::CountChanged(RefCounter*, uint32_t) {
    bool hides = std::any_of(_handles.begin(), _handles.end(),
                             [](const auto& each) { return each && each->Counter().RefCount() > 0; });
    if (_refCountedHideBehaviour) _refCountedHideBehaviour->SetActive(_handle, !hides);
}
void RefCounterHideBehaviourScriptable::Describe(TypeBuilder<RefCounterHideBehaviourScriptable>& type) {
    type.Name("Game", "Framework.Utility.RefCounterHideBehaviourScriptable");
    type.Base<Component>();
    type.Field("_handles", &RefCounterHideBehaviourScriptable::_handles);
}
template struct Registered<RefCounterHideBehaviourScriptable>;
