#include "game/castle/dungeon/ZDCStairsRoomBats.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"

void ZDCStairsRoomBats::bats1() { ac.Loop(*this, flyingBatsSound); }

void ZDCStairsRoomBats::Describe(TypeBuilder<ZDCStairsRoomBats>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomBats");
    type.Base<Component>();
    type.Field("flyingBatsSound", &ZDCStairsRoomBats::flyingBatsSound);
    type.Method("bats1", &ZDCStairsRoomBats::bats1);
}
template struct Registered<ZDCStairsRoomBats>;
