#include "game/core/handles/ScriptableHandle.h"
#include <utility>
#include "engine/core/TypeBuilder.h"

void ScriptableHandle::Describe(TypeBuilder<ScriptableHandle>& type) {
    type.Name("Game", "Framework.Utility.ScriptableHandle");
    type.Base<Asset>();
}
template struct Registered<ScriptableHandle>;
