#include "game/castle/hallway/ZDCCastleHallWayPumpkinAnimation.h"
#include "engine/core/TypeBuilder.h"

void ZDCCastleHallWayPumpkinAnimation::Describe(TypeBuilder<ZDCCastleHallWayPumpkinAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleHallWayPumpkinAnimation");
    type.Base<ZDCCastleHallWayChangeObjectAnimation>();
}
template struct Registered<ZDCCastleHallWayPumpkinAnimation>;
