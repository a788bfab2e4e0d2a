#include "game/behaviours/switches/ZDEClick.h"
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static const AnimatorName<ZDEClick> ClickedOn("click"), ClickedOff("Default");

void ZDEClick::Start() {
    Fill(anim);
    ShowState();
}

void ZDEClick::OnPointerUp(Object*, Vec2) {
    isOn = !isOn;
    ShowState();
}

void ZDEClick::ShowState() {
    if (isOn) PlayOnSound();
    else PlayOffSound();
    Kit::PlayState(anim, isOn ? ClickedOn : ClickedOff);
}

void ZDEClick::PlayOnSound() {
    if (Ref<ZDAudioController> voice = aud.Prepare(*this, onSound)) voice->SetIs3D(isLoop);
    if (isLoop) aud.Loop(*this, onSound, onSoundVolume);
    else aud.Play(*this, onSound, onSoundVolume);
}

void ZDEClick::PlayOffSound() {
    aud.Stop();
    Kit::PlaySoundAt(*this, offSound, offSoundVolume);
}

void ZDEClick::Describe(TypeBuilder<ZDEClick>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClick");
    type.Base<ZDInteractive>();
    type.Field("singleState", &ZDEClick::singleState);
    type.Field("onSound", &ZDEClick::onSound);
    type.Field("onSoundVolume", &ZDEClick::onSoundVolume);
    type.Field("isLoop", &ZDEClick::isLoop);
    type.Field("offSound", &ZDEClick::offSound);
    type.Field("offSoundVolume", &ZDEClick::offSoundVolume);
    type.Field("soundDistance", &ZDEClick::soundDistance);
    type.Field("isOn", &ZDEClick::isOn);
    type.Method("PlayOnSound", &ZDEClick::PlayOnSound);
    type.Method("PlayOffSound", &ZDEClick::PlayOffSound);
}
template struct Registered<ZDEClick>;
