#include "game/core/handles/HandleExecuteAction.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "game/core/handles/ScriptableHandle.h"

void HandleExecuteAction::Start() {
    if (!_handle) return;
    _handle->Counter().CountChanged.Add(this, &HandleExecuteAction::CountChanged);
    CountChanged(&_handle->Counter(), _handle->Counter().RefCount());
}

void HandleExecuteAction::OnDestroyed() {
    if (_handle) _handle->Counter().CountChanged.Remove(this, &HandleExecuteAction::CountChanged);
    if (std::exchange(_done, false)) Undo();  // or the next scene would be stuck with it
}

void HandleExecuteAction::CountChanged(RefCounter*, uint32_t count) {
    if (_done == (count > 0)) return;
    _done = count > 0;
    if (_done) Do();
    else Undo();
}

void HandleExecuteAction::Describe(TypeBuilder<HandleExecuteAction>& type) {
    type.Name("Game", "Framework.Utility.HandleExecuteAction");
    type.Base<Component>();
    type.Field("_handle", &HandleExecuteAction::_handle);
}
template struct Registered<HandleExecuteAction>;
