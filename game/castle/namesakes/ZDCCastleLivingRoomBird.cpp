#include "game/castle/namesakes/ZDCCastleLivingRoomBird.h"
#include "engine/core/TypeBuilder.h"

void ZDCCastleLivingRoomBird::Describe(TypeBuilder<ZDCCastleLivingRoomBird>& type) {
    type.Name("Game", "ZDCCastleLivingRoomBird");
    type.Base<Castle::ZDCCastleLivingRoomBird>();
}
template struct Registered<ZDCCastleLivingRoomBird>;
