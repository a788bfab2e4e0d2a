#include "game/household/belongings/ZDEHotelPerfume.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEHotelPerfume::OnHover(ZDSocket* socket) {
    if (!socket->socketTag.IsEqual(DefaultSocketTags::CharOutfit) || std::exchange(alreadyCalled, true)) return;
    Ref<ZDEInstantiateParticleSystem> effect = Owner().Below<ZDEInstantiateParticleSystem>();
    if (Ref<ParticleSystem> particle = effect ? effect->ParticleSystem() : nullptr) particle->Emit(1);
    Kit::PlaySound(perfumeSound);
    CancelCalls(&ZDEHotelPerfume::Repeat);
    CallLater(&ZDEHotelPerfume::Repeat, 0.1f);
}

void ZDEHotelPerfume::Describe(TypeBuilder<ZDEHotelPerfume>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHotelPerfume");
    type.Base<ZDInteractive>();
    type.Field("perfumeSound", &ZDEHotelPerfume::perfumeSound);
    type.Method("Repeat", &ZDEHotelPerfume::Repeat);
    type.Method("ResetState", &ZDEHotelPerfume::ResetState);
}
template struct Registered<ZDEHotelPerfume>;
