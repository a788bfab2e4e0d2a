#include "game/castle/twins/ZDCTwinsRoomOwlLegs.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Children.h"
#include "game/kit/Objects.h"

void ZDCTwinsRoomOwlLegs::Start() {
    down = Kit::ChildAt(Owner(), 0);
    up = Kit::ChildAt(Owner(), 1);
    Down();
}

void ZDCTwinsRoomOwlLegs::DownActive(bool isTrue) {
    Kit::Show(down, isTrue);
    Kit::Show(up, !isTrue);
}

void ZDCTwinsRoomOwlLegs::Describe(TypeBuilder<ZDCTwinsRoomOwlLegs>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomOwlLegs");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCTwinsRoomOwlLegs>;
