#include "game/behaviours/effects/ZDEUpdateParticleSorting.h"
#include "engine/core/TypeBuilder.h"

void ZDEUpdateParticleSorting::Describe(TypeBuilder<ZDEUpdateParticleSorting>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEUpdateParticleSorting");
    type.Base<IRequireOrderAndLayerUpdate>();
}
template struct Registered<ZDEUpdateParticleSorting>;
