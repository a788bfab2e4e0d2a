#include "game/core/handles/SceneObjectEnableRefCounter.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/ScriptableHandle.h"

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
