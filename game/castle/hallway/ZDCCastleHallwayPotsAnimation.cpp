#include "game/castle/hallway/ZDCCastleHallwayPotsAnimation.h"
#include "engine/core/TypeBuilder.h"

void ZDCCastleHallwayPotsAnimation::Describe(TypeBuilder<ZDCCastleHallwayPotsAnimation>& type) {
    type.Name("Game", "ZDCCastleHallwayPotsAnimation");
    type.Base<Component>();
}
template struct Registered<ZDCCastleHallwayPotsAnimation>;
