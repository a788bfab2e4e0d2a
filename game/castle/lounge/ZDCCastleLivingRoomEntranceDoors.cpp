#include "game/castle/lounge/ZDCCastleLivingRoomEntranceDoors.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCCastleLivingRoomEntranceDoors::Start() {
    Kit::OnTap(this, &ZDCCastleLivingRoomEntranceDoors::ClickableObject_OnPointerDown);
}

void ZDCCastleLivingRoomEntranceDoors::ClickableObject_OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(isOpen ? isOpenClip : isClosedClip);
    isOpen = !isOpen;
}

void ZDCCastleLivingRoomEntranceDoors::Describe(TypeBuilder<ZDCCastleLivingRoomEntranceDoors>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.Zandrel.Custom.Castle.ZDCCastleLivingRoomEntranceDoors");
    type.Base<Component>();
    type.Field("isClosedClip", &ZDCCastleLivingRoomEntranceDoors::isClosedClip);
    type.Field("isOpenClip", &ZDCCastleLivingRoomEntranceDoors::isOpenClip);
    type.Field("isOpen", &ZDCCastleLivingRoomEntranceDoors::isOpen);
}
template struct Registered<ZDCCastleLivingRoomEntranceDoors>;
