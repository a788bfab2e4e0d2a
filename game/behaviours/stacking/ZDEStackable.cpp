#include "game/behaviours/stacking/ZDEStackable.h"
#include "engine/core/TypeBuilder.h"

void ZDEStackable::Describe(TypeBuilder<ZDEStackable>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStackable");
    type.Base<ZDInteractive>();
    type.Field("canStack", &ZDEStackable::canStack);
    type.Field("stackLimit", &ZDEStackable::stackLimit);
    type.Field("stackHeightOffset", &ZDEStackable::stackHeightOffset);
    type.Field("stack", &ZDEStackable::stack);
}
template struct Registered<ZDEStackable>;
