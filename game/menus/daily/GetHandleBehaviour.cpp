#include "game/menus/daily/GetHandleBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/handles/ScriptableHandle.h"

void GetHandleBehaviour::OnEnabled() { _handle = _scriptableHandle->GetHandle(); }

void GetHandleBehaviour::Describe(TypeBuilder<GetHandleBehaviour>& type) {
    type.Name("Game", "GetHandleBehaviour");
    type.Base<Component>();
    type.Field("_scriptableHandle", &GetHandleBehaviour::_scriptableHandle);
}
template struct Registered<GetHandleBehaviour>;
