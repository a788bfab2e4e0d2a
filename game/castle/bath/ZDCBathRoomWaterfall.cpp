#include "game/castle/bath/ZDCBathRoomWaterfall.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCBathRoomWaterfall::Start() { StopWaterfall(); }

void ZDCBathRoomWaterfall::PlayWaterfall() {
    Kit::PlayEffect(waterParticleInstantiate);
    Kit::PlayEffect(jacuzziParticleInstantiate);
    audioController.Loop(*this, bathroomWhaterRunning);
}

void ZDCBathRoomWaterfall::StopWaterfall() {
    Kit::StopEffect(waterParticleInstantiate);
    Kit::StopEffect(jacuzziParticleInstantiate);
    audioController.Stop();
}

void ZDCBathRoomWaterfall::Describe(TypeBuilder<ZDCBathRoomWaterfall>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomWaterfall");
    type.Base<ZDBehaviour>();
    type.Field("bathroomWhaterRunning", &ZDCBathRoomWaterfall::bathroomWhaterRunning);
    type.Field("waterParticleInstantiate", &ZDCBathRoomWaterfall::waterParticleInstantiate);
    type.Field("jacuzziParticleInstantiate", &ZDCBathRoomWaterfall::jacuzziParticleInstantiate);
    type.Method("PlayWaterfall", &ZDCBathRoomWaterfall::PlayWaterfall);
    type.Method("StopWaterfall", &ZDCBathRoomWaterfall::StopWaterfall);
}
template struct Registered<ZDCBathRoomWaterfall>;
