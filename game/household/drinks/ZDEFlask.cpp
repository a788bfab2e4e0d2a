#include "game/household/drinks/ZDEFlask.h"
#include "engine/core/TypeBuilder.h"

void ZDEFlask::Describe(TypeBuilder<ZDEFlask>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFlask");
    type.Base<ZDBehaviour>();
    type.Field("particleColour", &ZDEFlask::particleColour);
}
template struct Registered<ZDEFlask>;
