#include "game/fairy/runes/ZDCFairyRuneTorch.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyRuneTorch::Start() {
    isOn = false;
    ac.Loop(*this, torchLoop, 0);
}

void ZDCFairyRuneTorch::OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) Kit::PlayEffect(runeTorch);
    else Kit::StopEffect(runeTorch);
    ac.SetVolume(isOn ? 1 : 0);
}

void ZDCFairyRuneTorch::Describe(TypeBuilder<ZDCFairyRuneTorch>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyRuneTorch");
    type.Base<ZDInteractive>();
    type.Field("runeTorch", &ZDCFairyRuneTorch::runeTorch);
    type.Field("isOn", &ZDCFairyRuneTorch::isOn);
    type.Field("torchLoop", &ZDCFairyRuneTorch::torchLoop);
}
template struct Registered<ZDCFairyRuneTorch>;
