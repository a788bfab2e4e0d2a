#include "game/castle/bath/ZDCBathRoomDoors.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCBathRoomDoors::OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(boolOpen ? acClosed : acOpen);
    Kit::Show(isClosed, boolOpen);
    Kit::Show(isOpen, !boolOpen);
}

void ZDCBathRoomDoors::Describe(TypeBuilder<ZDCBathRoomDoors>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomDoors");
    type.Base<ZDInteractive>();
    type.Field("acOpen", &ZDCBathRoomDoors::acOpen);
    type.Field("acClosed", &ZDCBathRoomDoors::acClosed);
    type.Field("isOpen", &ZDCBathRoomDoors::isOpen);
    type.Field("isClosed", &ZDCBathRoomDoors::isClosed);
    type.Field("boolOpen", &ZDCBathRoomDoors::boolOpen);
}
template struct Registered<ZDCBathRoomDoors>;
