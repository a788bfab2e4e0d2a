#include "game/village/shop/ZDCVillageOnClickOpenSlideDoor.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/village/shop/ZDCVillageSlidingDoor.h"

void ZDCVillageOnClickOpenSlideDoor::Start() {
    if (Fill(roomNavigator)) roomNavigator->OnPointerDown.Add(this, &ZDCVillageOnClickOpenSlideDoor::HandlePointerDown);
}

void ZDCVillageOnClickOpenSlideDoor::HandlePointerDown(Object*, Vec2) {
    if (slideDoor) slideDoor->OpenDoor();
}

void ZDCVillageOnClickOpenSlideDoor::Describe(TypeBuilder<ZDCVillageOnClickOpenSlideDoor>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageOnClickOpenSlideDoor");
    type.Base<ZDBehaviour>();
    type.Field("slideDoor", &ZDCVillageOnClickOpenSlideDoor::slideDoor);
}
template struct Registered<ZDCVillageOnClickOpenSlideDoor>;
