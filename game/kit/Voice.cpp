#include "game/kit/Voice.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Transform.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

Ref<ZDAudioController> Kit::Voice::Prepare(const Component& prop, AudioClip* clip) {
    auto sounds = ZDSoundManager::Instance();
    if (!clip || !sounds) return nullptr;
    if (controller) {
        controller->Source()->SetClip(clip);
        return controller;
    }
    controller = sounds->ReserveVoice(clip, prop.Place());
    controller->Stop();  // its last user may have left it waiting for a delay, and with other values
    controller->SetLoop(false);
    controller->SetVolume(1);
    controller->SetPitch(1);
    controller->SetIs3D(heard == Heard::Nearby);
    controller->SetLockZToCamera(heard == Heard::Nearby);
    return controller;
}

void Kit::Voice::Play(const Component& prop, AudioClip* clip, float volume, float delay) {
    if (ZDSharing::Instance().IsLoading || !Prepare(prop, clip)) return;  // what a load puts back is not heard
    Stop();
    controller->SetLoop(false);
    controller->SetVolume(volume);
    controller->Play(delay);
}

void Kit::Voice::Loop(const Component& prop, AudioClip* clip, float volume) {
    if (!Prepare(prop, clip)) return;
    if (std::exchange(isFading, false)) controller->StopRoutines();
    controller->SetLoop(true);
    controller->SetVolume(volume);
    if (!IsPlaying()) controller->Play();
}

void Kit::Voice::Stop() {
    isFading = false;
    if (controller) controller->Stop();
}

void Kit::Voice::FadeOut(float seconds) {
    if (IsPlaying() && !std::exchange(isFading, true)) controller->FadeOut(seconds);
}

bool Kit::Voice::IsPlaying() const { return controller && controller->IsPlaying(); }

void Kit::Voice::SetVolume(float volume) {
    if (controller) controller->SetVolume(volume);
}

void Kit::Voice::SetPitch(float pitch) {
    if (controller) controller->SetPitch(pitch);
}
