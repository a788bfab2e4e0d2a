#include "game/runtime/marks/SetHuaweiKit.h"
#include "engine/core/TypeBuilder.h"

void SetHuaweiKit::Describe(TypeBuilder<SetHuaweiKit>& type) {
    type.Name("Game", "Plugins.SetHuaweiKit");
    type.Base<Component>();
    type.Field("blueprint", &SetHuaweiKit::blueprint);
}
template struct Registered<SetHuaweiKit>;
