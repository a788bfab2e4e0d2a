#include "game/core/sockets/ZDHoverTag.h"
#include "engine/core/TypeBuilder.h"

void ZDHoverTag::Describe(TypeBuilder<ZDHoverTag>& type) {
    type.Name("Game", "Zandrel.Core.ZDHoverTag");
    type.Field("hoverTag", &ZDHoverTag::hoverTag);
}
template struct Registered<ZDHoverTag>;
