#include "game/core/objects/ZDOffset.h"
#include "engine/core/TypeBuilder.h"

void ZDOffset::Describe(TypeBuilder<ZDOffset>& type) {
    type.Name("Game", "Zandrel.Core.ZDOffset");
    type.Base<Component>();
    type.Field("offset", &ZDOffset::offset);
}
template struct Registered<ZDOffset>;
