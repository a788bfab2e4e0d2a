#include "game/menus/unlocks/ScriptableObjectWithID.h"
#include "engine/core/TypeBuilder.h"

void ScriptableObjectWithID::Describe(TypeBuilder<ScriptableObjectWithID>& type) {
    type.Name("Game", "ScriptableObjectWithID");
    type.Base<Asset>();
    type.Field("_GUID", &ScriptableObjectWithID::_GUID);
}
template struct Registered<ScriptableObjectWithID>;
