#include "game/castle/lounge/ZDCCastleLivingRoomRadio.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"

namespace Castle {

void ZDCCastleLivingRoomRadio::Start() { Kit::OnTap(this, &ZDCCastleLivingRoomRadio::ClickableObject_OnPointerDown); }

void ZDCCastleLivingRoomRadio::ClickableObject_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::PlaySound(onOfClip);
    if (isOn) {
        Kit::PlayEffect(particle);
        audioController.Loop(*this, radioClip);
    } else {
        Kit::StopEffect(particle);
        audioController.Stop();
    }
    Kit::Enable(Owner().Get<RoomTuneDucker>(), isOn);
}

void ZDCCastleLivingRoomRadio::Describe(TypeBuilder<ZDCCastleLivingRoomRadio>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleLivingRoomRadio");
    type.Base<Component>();
    type.Field("onOfClip", &ZDCCastleLivingRoomRadio::onOfClip);
    type.Field("radioClip", &ZDCCastleLivingRoomRadio::radioClip);
    type.Field("particle", &ZDCCastleLivingRoomRadio::particle);
}

}
template struct Registered<Castle::ZDCCastleLivingRoomRadio>;
