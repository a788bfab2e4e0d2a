#include "game/fairy/glade/ZDCFairySavingGems.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

void ZDCFairySavingGems::OnPointerDown(Object*, Vec2) {
    ac.Play(*this, sound);
    if (std::exchange(isOn, true)) return;
    if (auto sparkles = Owner().Below<ParticleSystem>()) sparkles->Play();
    CallLater(&ZDCFairySavingGems::Reset, 6);
}

void ZDCFairySavingGems::Reset() {
    isOn = false;
    if (auto sparkles = Owner().Below<ParticleSystem>()) sparkles->Stop();
}

void ZDCFairySavingGems::Describe(TypeBuilder<ZDCFairySavingGems>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairySavingGems");
    type.Base<ZDInteractive>();
    type.Field("isOn", &ZDCFairySavingGems::isOn);
    type.Field("sound", &ZDCFairySavingGems::sound);
    type.Method("Reset", &ZDCFairySavingGems::Reset);
}
template struct Registered<ZDCFairySavingGems>;
