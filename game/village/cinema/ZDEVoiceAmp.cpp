#include "game/village/cinema/ZDEVoiceAmp.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr int MicrophonePhrases = 4;

void ZDEVoiceAmp::Start() {
    voice = Kit::Voice(is3D ? Kit::Voice::Heard::Nearby : Kit::Voice::Heard::Everywhere);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEVoiceAmp::HandleBeforeSave);
}

Ref<ZDECharacterController> ZDEVoiceAmp::Singer() const { return Owner().Above<ZDECharacterController>(); }

void ZDEVoiceAmp::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!Singer() || socket->isRestoring) return;
    Kit::PlayEffect(instPart);
    PlayMySound();
}

void ZDEVoiceAmp::PlayMySound() {
    Ref<ZDECharacterController> singer = Singer();
    if (!singer) return;
    voiceIsPlaying = true;
    Ref<AudioClip> phrase = Kit::At(singer->gender == CharacterGender::Female ? femaleVoices : maleVoices, soundCount);
    if (!phrase) return;
    if (loopSound) voice.Loop(*this, phrase);
    else voice.Play(*this, phrase);
    soundCount = (soundCount + 1) % MicrophonePhrases;
}

void ZDEVoiceAmp::OnRemovedFromSocket(Object*, ZDSocket*) { FallSilent(); }

void ZDEVoiceAmp::FallSilent() {
    voice.Stop();
    Kit::StopEffect(instPart);
    voiceIsPlaying = false;
}

void ZDEVoiceAmp::HandleBeforeSave() {
    Kit::ClearEffect(instPart);
    voiceIsPlaying = false;
}

void ZDEVoiceAmp::HandleMenu() {
    if (Singer() && Owner().Above<BottomMenu>()) return FallSilent();
    Kit::PlayEffect(instPart);
    if (!voiceIsPlaying) PlayMySound();
}

void ZDEVoiceAmp::Describe(TypeBuilder<ZDEVoiceAmp>& type) {
    type.Name("Game", "Zandrel.Custom.Cinema.ZDEVoiceAmp");
    type.Base<ZDInteractive>();
    type.Field("maleVoices", &ZDEVoiceAmp::maleVoices);
    type.Field("femaleVoices", &ZDEVoiceAmp::femaleVoices);
    type.Field("loopSound", &ZDEVoiceAmp::loopSound);
    type.Field("is3D", &ZDEVoiceAmp::is3D);
    type.Field("instPart", &ZDEVoiceAmp::instPart);
    type.Method("HandleMenu", &ZDEVoiceAmp::HandleMenu);
}
template struct Registered<ZDEVoiceAmp>;
