#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/world/RefCountedHideBehaviour.h"
#include "game/core/world/RefCounterHideBehaviourScriptable.h"
#include "game/core/world/SceneObjectEnableRefCounter.h"
#include "game/core/world/ScriptableHandle.h"

void SceneObjectEnableRefCounter::SetRefCounter(ScriptableHandle* counter) { _scriptableRefCounter = counter; }
void SceneObjectEnableRefCounter::OnEnabled() { _routine = StartRoutine(YTakeShare()); }
void SceneObjectEnableRefCounter::OnDisabled() {
    StopRoutine(_routine);
    _routine = {};
    _handle.Dispose();
}
Routine SceneObjectEnableRefCounter::YTakeShare() {
    co_await EndOfFrame();
    if (_scriptableRefCounter) _handle = _scriptableRefCounter->GetHandle();
}
void SceneObjectEnableRefCounter::Describe(TypeBuilder<SceneObjectEnableRefCounter>& type) {
    type.Name("Game", "Framework.Utility.SceneObjectEnableRefCounter");
    type.Base<Component>();
    type.Field("_scriptableRefCounter", &SceneObjectEnableRefCounter::_scriptableRefCounter);
}
template struct Registered<SceneObjectEnableRefCounter>;

void RefCountedHideBehaviour::Wake() { _counter.CountChanged.Add(this, &RefCountedHideBehaviour::CountChanged); }
void RefCountedHideBehaviour::OnDestroyed() { _counter.CountChanged.Remove(this, &RefCountedHideBehaviour::CountChanged); }
void RefCountedHideBehaviour::CountChanged(RefCounter*, uint32_t count) { Owner().SetActive(count == 0); }
void RefCountedHideBehaviour::SetActive(RefCounter::Handle& handle, bool active) {
    if (active) handle.Dispose();
    else if (!handle) handle = GetHideHandle();
}
void RefCountedHideBehaviour::Describe(TypeBuilder<RefCountedHideBehaviour>& type) {
    type.Name("Game", "Framework.Utility.RefCountedHideBehaviour");
    type.Base<Component>();
}
template struct Registered<RefCountedHideBehaviour>;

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
    bool hides = std::any_of(_handles.begin(), _handles.end(), [](const auto& each) { return each && each->Counter().RefCount() > 0; });
    if (_refCountedHideBehaviour) _refCountedHideBehaviour->SetActive(_handle, !hides);
}
void RefCounterHideBehaviourScriptable::Describe(TypeBuilder<RefCounterHideBehaviourScriptable>& type) {
    type.Name("Game", "Framework.Utility.RefCounterHideBehaviourScriptable");
    type.Base<Component>();
    type.Field("_handles", &RefCounterHideBehaviourScriptable::_handles);
}
template struct Registered<RefCounterHideBehaviourScriptable>;
