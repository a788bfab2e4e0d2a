#include "game/core/sound/ZDAudioController.h"
#include <algorithm>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/sound/ZDSoundManager.h"

int32_t ZDAudioController::cID = std::numeric_limits<int32_t>::min() + 1;

void ZDAudioController::Wake() { Owner().hideFlags |= NotSavedFlags; }  // no save holds a voice

void ZDAudioController::OnDestroyed() { SetLockZToCamera(false); }

Ref<AudioSource> ZDAudioController::Source() {
    if (!source && Fill(source)) source->playOnAwake = false;
    return source;
}

bool ZDAudioController::Loop() { return Source()->loop; }
void ZDAudioController::SetLoop(bool loop) {
    if (Source()) source->loop = _loop = loop;
}
float ZDAudioController::Volume() const { return std::clamp(_volume, 0.f, 1.f); }
void ZDAudioController::SetVolume(float volume) { Source()->volume = _volume = std::clamp(volume, 0.f, 1.f); }
float ZDAudioController::Pitch() { return Source() ? source->pitch : 0; }
void ZDAudioController::SetPitch(float pitch) {
    if (Source()) source->pitch = pitch;
}
bool ZDAudioController::is3D() { return Source() && source->spatialBlend > 0; }
void ZDAudioController::SetIs3D(bool spatial) { Set3D(spatial ? 1 : 0); }
void ZDAudioController::Set3D(float blend) {
    if (Source()) source->spatialBlend = blend;
}
float ZDAudioController::Distance() { return Source() ? source->minDistance : 0; }
void ZDAudioController::SetDistance(float distance) {
    if (Source()) source->minDistance = distance > 0 && distance < 500 ? distance : 1;
}
float ZDAudioController::MaxDistance() { return Source() ? source->maxDistance : 0; }
void ZDAudioController::SetMaxDistance(float distance) {
    if (Source()) source->maxDistance = distance > 0 && distance < 500 ? distance : 500;
}
float ZDAudioController::Spread() { return Source() ? source->spread : 0; }
void ZDAudioController::SetSpread(float part) {
    if (Source()) source->spread = part > 0 && part <= 1 ? part * 360 : 0;
}
int ZDAudioController::Rolloff() {
    if (!Source()) return 0;
    return source->rolloff == engine::Rolloff::Logarithmic ? 1 : source->rolloff == engine::Rolloff::Linear ? 2 : 0;
}
void ZDAudioController::SetRolloff(int code) {
    if (Source())
        source->rolloff = code == 1   ? engine::Rolloff::Logarithmic
                          : code == 2 ? engine::Rolloff::Linear
                                      : engine::Rolloff::Custom;
}
Ref<Transform> ZDAudioController::Parent() const { return Place().Parent(); }
void ZDAudioController::SetParent(Transform* parent) {
    if (!parent) return;
    Place().SetParent(parent);
    Place().SetPosition({});
}
bool ZDAudioController::IsPlaying() { return Source() && source->IsPlaying(); }
bool ZDAudioController::CanBeUsed() {
    if (Loop() || IsPlaying()) _canBeUsed = false;
    return _canBeUsed;
}
void ZDAudioController::SetCanBeUsed(bool usable) { _canBeUsed = usable; }

bool ZDAudioController::LockZToCamera() const {
    auto sounds = ZDSoundManager::Instance();
    return sounds && std::any_of(sounds->lockZToCamera.begin(), sounds->lockZToCamera.end(),
                                 [this](const Ref<ZDAudioController>& voice) { return voice.Id() == Id(); });
}
void ZDAudioController::SetLockZToCamera(bool locked) {
    auto sounds = ZDSoundManager::Instance();
    if (!sounds || locked == LockZToCamera()) return;
    if (locked) sounds->lockZToCamera.push_back(this);
    else
        std::erase_if(sounds->lockZToCamera,
                      [this](const Ref<ZDAudioController>& voice) { return voice.Id() == Id(); });
}

void ZDAudioController::Play(float delay) {
    if (!Active()) SetActive(true);
    playID = ++cID;
    if (delay != 0) StartRoutine(YPlayDelayed(delay));
    else StartSource();
}

Routine ZDAudioController::YPlayDelayed(float delay) {
    co_await Seconds(delay);
    StartSource();
}

void ZDAudioController::StartSource() {
    if (Owner().IsActiveInHierarchy()) Source()->Play();
    if (DestroyWhenFinished && Source()->Clip()) DestroyAfter(&Owner(), Source()->Clip()->Length());
}

void ZDAudioController::Stop() {
    StopRoutines();
    fade = {};
    if (IsPlaying()) source->Stop();
}

void ZDAudioController::FadeIn(float duration) {
    BeginFade();
    fade = StartRoutine(YFadeIn(duration));
}
void ZDAudioController::FadeOut(float duration) {
    BeginFade();
    fade = StartRoutine(YFadeOut(duration));
}

void ZDAudioController::BeginFade() {
    StopRoutine(fade);
    fade = {};
    if (!IsPlaying()) Play();
}

Routine ZDAudioController::YFadeIn(float duration) {
    while (Volume() < 1) {
        SetVolume(std::max(_volume, 0.f) + Clock::FrameTime / duration);
        co_await NextFrame();
    }
}

Routine ZDAudioController::YFadeOut(float duration) {
    float volume = Volume();
    while (Volume() > 0) {
        SetVolume(Volume() - Clock::FrameTime / duration);
        if (Volume() > 0) co_await NextFrame();
    }
    Stop();
    SetVolume(volume);  // or the next sound of this voice would be silent
}

Routine ZDAudioController::FadeOutWithDelay(float delay, float duration) {
    if (!IsPlaying()) Play();
    co_await Seconds(delay);
    if (IsAlive()) FadeOut(duration);
}

void ZDAudioController::Describe(TypeBuilder<ZDAudioController>& type) {
    type.Name("Game", "Zandrel.Core.ZDAudioController");
    type.Base<ZDBehaviour>();
    type.Field("DestroyWhenFinished", &ZDAudioController::DestroyWhenFinished);
    type.Method("Stop", &ZDAudioController::Stop);
}
template struct Registered<ZDAudioController>;
