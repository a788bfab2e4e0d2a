#include "game/toys/media/ZDEDisc.h"
#include "engine/core/TypeBuilder.h"

void ZDEDisc::Describe(TypeBuilder<ZDEDisc>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDisc");
    type.Base<ZDBehaviour>();
    type.Field("clipIndex", &ZDEDisc::clipIndex);
}
template struct Registered<ZDEDisc>;
