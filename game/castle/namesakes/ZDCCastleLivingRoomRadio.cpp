#include "game/castle/namesakes/ZDCCastleLivingRoomRadio.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCCastleLivingRoomRadio::Start() { Kit::OnTap(this, &ZDCCastleLivingRoomRadio::ClickableObject_OnPointerDown); }

void ZDCCastleLivingRoomRadio::ClickableObject_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::PlaySound(onOfClip);
}

void ZDCCastleLivingRoomRadio::Describe(TypeBuilder<ZDCCastleLivingRoomRadio>& type) {
    type.Name("Game", "ZDCCastleLivingRoomRadio");
    type.Base<Component>();
    type.Field("onOfClip", &ZDCCastleLivingRoomRadio::onOfClip);
    type.Field("radioClip", &ZDCCastleLivingRoomRadio::radioClip);
    type.Field("isOn", &ZDCCastleLivingRoomRadio::isOn);
}
template struct Registered<ZDCCastleLivingRoomRadio>;
