#include "game/characters/wearables/ZDELegCast.h"
#include "engine/core/TypeBuilder.h"

void ZDELegCast::Describe(TypeBuilder<ZDELegCast>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELegCast");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDELegCast>;
