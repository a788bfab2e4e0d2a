#include "engine/audio/AudioClip.h"
#include <algorithm>
#include "engine/audio/Vorbis.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/OnWorker.h"

namespace engine {

AudioClip* AudioClip::Create(const std::string& name, int values, int channels, int frequency) {
    auto& clip = static_cast<AudioClip&>(Assets::Create(TypeOf<AudioClip>()));
    clip.name = name;
    clip.values = values;
    clip.channels = std::max(1, channels);
    clip.frequency = frequency;
    clip.sound = std::make_shared<std::vector<int16_t>>(static_cast<size_t>(values));
    Assets::Finish(clip);
    return &clip;
}

/// Short sounds that no worker has decoded yet.
static std::vector<Ref<AudioClip>> undecodedClips;

void AudioClip::PrepareShortOnes() {
    std::erase_if(undecodedClips, [](const Ref<AudioClip>& clip) { return !clip || clip->Ready() || clip->decoding; });
}

Asset* AudioClip::Load(const std::string& name) {
    if (!Files::IsPlainName(name)) return nullptr;
    Files::Path path = Files::FindContent("sounds/" + name + ".ogg");
    const bool isOfFilm = path.empty();
    if (isOfFilm) path = Files::FindContent("videos/" + name + ".ogv");
    if (path.empty()) return nullptr;
    Bytes file = Files::ReadAll(path);
    if (isOfFilm && Vorbis::ReadHead(file).channels == 0) return nullptr;  // a silent one
    return FromFile(name, std::move(file));
}

AudioClip* AudioClip::FromFile(const std::string& name, Bytes file) {
    const Vorbis::Head head = Vorbis::ReadHead(file);
    auto* clip = new AudioClip;
    clip->name = name;
    if (head.channels == 0) {
        Log::Error("The sound \"" + name + "\" cannot be read and stays silent.");
        return clip;
    }
    if (!Vorbis::IsWhole(file)) Log::Error("The sound \"" + name + "\" is cut off and ends early.");
    clip->values = static_cast<int>(head.samples * head.channels);
    clip->channels = head.channels;
    clip->frequency = head.frequency;
    clip->file = std::make_shared<const Bytes>(std::move(file));
    constexpr float Short = 3;  // seconds; a tap must sound at once, music may begin a frame late
    if (clip->Length() < Short) undecodedClips.push_back(clip);
    return clip;
}

const bool AudioClip::hasLoader = Assets::AddLoader(TypeOf<AudioClip>(), Load);

float AudioClip::Length() const {
    return static_cast<float>(static_cast<double>(values) / channels / std::max(1, frequency));
}

void AudioClip::Decode() const {
    auto job = [file = file] { return std::make_shared<std::vector<int16_t>>(Vorbis::Decode(*file)); };
    decoding = OnWorker(job);
}

AudioClip::Sound AudioClip::Ready() const {
    if (!sound && file) {
        if (!decoding && std::exchange(isWanted, true)) Decode();  // a frame late, behind the first picture
        if (decoding && decoding->IsDone()) {
            sound = decoding->Result();
            decoding.reset();
        }
    }
    return sound;
}

bool AudioClip::LoadData() const {
    if (!sound && file) {
        if (!decoding) Decode();
        decoding->Wait();
        Ready();
    }
    return values > 0;
}

void AudioClip::UnloadData() {
    if (!file) return;
    sound.reset();
    decoding.reset();
}

void AudioClip::Read(std::span<float> to, int firstValue) const {
    LoadData();
    for (size_t i = 0; i < to.size(); ++i) {
        const size_t place = static_cast<size_t>(firstValue) + i;
        to[i] = sound && place < sound->size() ? (*sound)[place] / 32767.0f : 0;
    }
}

void AudioClip::Write(std::span<const float> from, int firstValue) {
    if (!LoadData()) return;
    if (sound.use_count() > 1) sound = std::make_shared<std::vector<int16_t>>(*sound);  // it is being played
    for (size_t i = 0; i < from.size() && static_cast<size_t>(firstValue) + i < sound->size(); ++i) {
        const float value = from[i] * 32767.0f;  // in 32 bits, or half of all values lose a step on the way back
        (*sound)[static_cast<size_t>(firstValue) + i] =
            value > -32768.0f ? static_cast<int16_t>(std::min(value, 32767.0f)) : int16_t{-32768};
    }
}

void AudioClip::Describe(TypeBuilder<AudioClip>& type) {
    type.Name("Engine", "AudioClip");
    type.Base<Asset>();
    type.Field("loadType", &AudioClip::loadType);
    type.Field("loadInBackground", &AudioClip::loadInBackground);
}

}

template struct Registered<engine::AudioClip>;
