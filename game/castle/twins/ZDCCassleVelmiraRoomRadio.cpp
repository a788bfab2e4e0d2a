#include "game/castle/twins/ZDCCassleVelmiraRoomRadio.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"

void ZDCCassleVelmiraRoomRadio::OnPointerDown(Object*, Vec2) {
    isPlaying = !isPlaying;
    if (isPlaying) {
        ac.Loop(*this, velmiraRoomGramophoneMusic);
        Kit::PlayEffect(noteParticle);
    } else {
        ac.Stop();
        Kit::StopEffect(noteParticle);
    }
    Kit::Enable(Owner().Get<RoomTuneDucker>(), isPlaying);
    Kit::PlaySoundAt(*this, RadioButtinClick);
}

void ZDCCassleVelmiraRoomRadio::Describe(TypeBuilder<ZDCCassleVelmiraRoomRadio>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCassleVelmiraRoomRadio");
    type.Base<ZDInteractive>();
    type.Field("RadioButtinClick", &ZDCCassleVelmiraRoomRadio::RadioButtinClick);
    type.Field("velmiraRoomGramophoneMusic", &ZDCCassleVelmiraRoomRadio::velmiraRoomGramophoneMusic);
    type.Field("noteParticle", &ZDCCassleVelmiraRoomRadio::noteParticle);
}
template struct Registered<ZDCCassleVelmiraRoomRadio>;
