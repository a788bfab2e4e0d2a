#include "game/household/bath/ZDEHotelPerfume.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/behaviours/effects/ZDEInstantiateParticleSystem.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Sounds.h"

void ZDEHotelPerfume::Start() {
    if (auto effect = Owner().Below<ZDEInstantiateParticleSystem>()) particle = effect->ParticleSystem();
}

void ZDEHotelPerfume::OnOverSocketHold(Object*, ZDSocket* socket) { OnHover(socket); }

void ZDEHotelPerfume::OnHover(ZDSocket* socket) {
    if (!socket->socketTag.IsEqual(DefaultSocketTags::CharOutfit) || std::exchange(alreadyCalled, true)) return;
    if (particle) particle->Emit(1);
    Kit::PlaySound(perfumeSound);
    CallLater("Repeat", 0.1f);
}

void ZDEHotelPerfume::Repeat() { CallLater("ResetState", 1.5f); }
void ZDEHotelPerfume::ResetState() { alreadyCalled = false; }

void ZDEHotelPerfume::Describe(TypeBuilder<ZDEHotelPerfume>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHotelPerfume");
    type.Base<ZDInteractive>();
    type.Field("perfumeSound", &ZDEHotelPerfume::perfumeSound);
    type.Method("Repeat", &ZDEHotelPerfume::Repeat);
    type.Method("ResetState", &ZDEHotelPerfume::ResetState);
}
template struct Registered<ZDEHotelPerfume>;
