#include "game/castle/entrance/ZDCCastleEntrenceTorch.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCCastleEntrenceTorch::Start() {
    Kit::OnTap(this, &ZDCCastleEntrenceTorch::TorchClick_OnPointerDown);
    Kit::StopEffect(fireParticle);
}

void ZDCCastleEntrenceTorch::TorchClick_OnPointerDown(Object*, Vec2) {
    if (fire) ExtinctFire();
    else LightFire();
    Kit::PlaySoundAt(*this, fireTorchLoopOnOff);
    fire = !fire;
}

void ZDCCastleEntrenceTorch::LightFire() {
    Kit::PlayEffect(fireParticle);
    ac.Loop(*this, hallwaiFireTorchLoop);
}

void ZDCCastleEntrenceTorch::ExtinctFire() {
    Kit::StopEffect(fireParticle);
    ac.Stop();
}

void ZDCCastleEntrenceTorch::Describe(TypeBuilder<ZDCCastleEntrenceTorch>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleEntrenceTorch");
    type.Base<Component>();
    type.Field("fireParticle", &ZDCCastleEntrenceTorch::fireParticle);
    type.Field("fireTorchLoopOnOff", &ZDCCastleEntrenceTorch::fireTorchLoopOnOff);
    type.Field("hallwaiFireTorchLoop", &ZDCCastleEntrenceTorch::hallwaiFireTorchLoop);
}
template struct Registered<ZDCCastleEntrenceTorch>;
