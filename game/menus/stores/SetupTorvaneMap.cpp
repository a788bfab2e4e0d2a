#include "game/menus/stores/SetupTorvaneMap.h"
#include "engine/core/TypeBuilder.h"
#include "game/menus/stores/TorvaneButton.h"

void SetupTorvaneMap::Describe(TypeBuilder<SetupTorvaneMap>& type) {
    type.Name("Game", "SetupTorvaneMap");
    type.Base<Component>();
    type.Field("setupTorvaneMap", &SetupTorvaneMap::setupTorvaneMap);
}
template struct Registered<SetupTorvaneMap>;
