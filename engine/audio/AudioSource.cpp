#include "engine/audio/AudioSource.h"
#include <algorithm>
#include <cmath>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

std::vector<Ref<AudioSource>> AudioSource::playing;

void AudioSource::SetClip(AudioClip* value) {
    if (clip == value) return;
    Stop();
    clip = value;
}

void AudioSource::Play() {
    Stop();
    if (clip && IsEnabled() && Owner().IsActiveInHierarchy()) Go();
}

void AudioSource::Go() {
    static int64_t lastRun = 0;
    state = State::Playing;
    firstFrame = Clock::Frame();
    run = ++lastRun;
    playing.push_back(this);
}

void AudioSource::Pause() {
    if (state != State::Playing) return;
    std::erase(playing, this);
    state = State::Paused;
}

void AudioSource::Resume() {
    if (state == State::Paused) Go();
}

void AudioSource::Stop() {
    if (state == State::Playing) std::erase(playing, this);
    state = State::Idle;
    position = 0;
}

double AudioSource::PositionAfter(int frames) const { return position + std::max(0.0f, pitch) * frames / 60.0; }

bool AudioSource::IsOverAt(double seconds) const {
    constexpr double tolerance = 1e-5;  // sums of frames and lengths in samples do not meet exactly
    return !clip || (!loop && seconds >= clip->Length() - tolerance);
}

void AudioSource::Advance() {
    if (firstFrame == Clock::Frame()) return;
    position = PositionAfter(1);
    if (IsOverAt(position)) Stop();
    else if (loop && clip->Length() > 0) position = std::fmod(position, static_cast<double>(clip->Length()));
}

AudioSource::Gains AudioSource::GainsFor(const AudioListener* listener) const {
    if (mute) return {0, 0};
    if (!listener) return {volume, volume};
    const Vec2 place = Place().WorldPosition(), way = place - Vec2(listener->Place().WorldPosition());
    const float distance = way.Length();
    float attenuation;
    if (place.x < listener->leftWall || place.x > listener->rightWall) {
        attenuation = 0;
    } else if (rolloff == Rolloff::Logarithmic) {
        const float nearest = std::max(minDistance, 0.001f);
        attenuation = nearest / std::clamp(distance, nearest, std::max(nearest, maxDistance));
    } else if (maxDistance > minDistance) {
        attenuation = std::clamp((maxDistance - distance) / (maxDistance - minDistance), 0.0f, 1.0f);
    } else {
        attenuation = distance <= minDistance ? 1 : 0;
    }
    constexpr float edgeOfView = 9;  // from its middle: there a sound is fully to one side
    const float pan = std::clamp(way.x / edgeOfView, -1.0f, 1.0f) * spatialBlend * (1 - spread / 360);
    const float gain = volume * (1 - spatialBlend * (1 - attenuation));
    return {gain * std::min(1.0f, 1 - pan), gain * std::min(1.0f, 1 + pan)};
}

void AudioSource::OnEnabled() {
    if (playOnAwake && !IsPlaying()) Play();
}

void AudioSource::OnDisabled() { Stop(); }

std::vector<PlayingSound> PlayingSounds() {
    std::vector<PlayingSound> list;
    for (const Ref<AudioSource>& source : AudioSource::playing)
        if (source && source->clip)
            list.push_back({source->clip->name, source->mute ? 0 : source->volume, source->loop, source->Position()});
    return list;
}

void Describe(TypeBuilder<Rolloff>& type) {
    type.Name("Engine", "Rolloff");
    type.Choice("Logarithmic", Rolloff::Logarithmic);
    type.Choice("Linear", Rolloff::Linear);
    type.Choice("Custom", Rolloff::Custom);
}

void AudioSource::Describe(TypeBuilder<AudioSource>& type) {
    type.Name("Engine", "AudioSource");
    type.Base<Component>();
    type.Field("mute", &AudioSource::mute);
    type.Field("bypassEffects", &AudioSource::bypassEffects);
    type.Field("bypassListenerEffects", &AudioSource::bypassListenerEffects);
    type.Field("bypassReverbZones", &AudioSource::bypassReverbZones);
    type.Field("playOnAwake", &AudioSource::playOnAwake);
    type.Field("loop", &AudioSource::loop);
    type.Field("priority", &AudioSource::priority);
    type.Field("volume", &AudioSource::volume);
    type.Field("pitch", &AudioSource::pitch);
    type.Field("stereoPan", &AudioSource::stereoPan);
    type.Field("spatialBlend", &AudioSource::spatialBlend);
    type.Field("reverbZoneMix", &AudioSource::reverbZoneMix);
    type.Field("dopplerLevel", &AudioSource::dopplerLevel);
    type.Field("spread", &AudioSource::spread);
    type.Field("rolloff", &AudioSource::rolloff);
    type.Field("minDistance", &AudioSource::minDistance);
    type.Field("maxDistance", &AudioSource::maxDistance);
    type.Property("clip", &AudioSource::Clip, &AudioSource::SetClip);
    type.Field("outputMixerGroup", &AudioSource::outputMixerGroup);
    type.Method("Play", &AudioSource::Play);
    type.Method("Pause", &AudioSource::Pause);
    type.Method("Resume", &AudioSource::Resume);
    type.Method("Stop", &AudioSource::Stop);
}

}

template struct Registered<engine::Rolloff>;
template struct Registered<engine::AudioSource>;
