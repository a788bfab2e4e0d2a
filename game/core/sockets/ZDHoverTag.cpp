#include "game/core/sockets/ZDHoverTag.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocketTag.h"

void ZDHoverTag::Describe(TypeBuilder<ZDHoverTag>& type) {
    type.Name("Game", "Zandrel.Core.ZDHoverTag");
    type.Field("hoverTag", &ZDHoverTag::hoverTag);
}
template struct Registered<ZDHoverTag>;
