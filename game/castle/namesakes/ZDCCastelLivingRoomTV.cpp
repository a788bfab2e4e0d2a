#include "game/castle/namesakes/ZDCCastelLivingRoomTV.h"
#include "engine/core/TypeBuilder.h"

void ZDCCastelLivingRoomTV::Describe(TypeBuilder<ZDCCastelLivingRoomTV>& type) {
    type.Name("Game", "ZDCCastelLivingRoomTV");
    type.Base<Castle::ZDCCastelLivingRoomTV>();
}
template struct Registered<ZDCCastelLivingRoomTV>;
