#include "engine/audio/AudioClip.h"
#include <algorithm>
#include <mutex>
#include <string_view>
#include "engine/audio/Vorbis.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/tasks/OnWorker.h"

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

/// The first and the last page of a sound file tell its length. A page has less than 64 KB, mostly far less. A start
/// looks at hundreds of files, so it reads no more than it must.
static Bytes ReadEnds(const Files::Path& path) {
    constexpr size_t Start = 1 << 10;
    constexpr std::string_view pageMark = "OggS";
    constexpr size_t PageHead = 27;
    FileStream file(path, FileMode::Read);
    for (size_t end : {1 << 13, 1 << 16}) {
        if (file.Length() <= static_cast<int64_t>(Start + end)) break;
        Bytes ends(Start + end);
        file.Seek(0);
        file.Read(std::span(ends).first(Start));
        file.Seek(-static_cast<int64_t>(end), SeekFrom::End);
        file.Read(std::span(ends).last(end));
        const std::string_view last(reinterpret_cast<const char*>(&ends[Start]), end - PageHead);
        if (last.find(pageMark) != last.npos) return ends;
    }
    return Files::ReadAll(path);
}

Asset* AudioClip::Load(const std::string& name) {
    if (!Files::IsPlainName(name)) return nullptr;
    Files::Path path = Files::FindContent("sounds/" + name + ".ogg");
    const bool isOfFilm = path.empty();
    if (isOfFilm) path = Files::FindContent("videos/" + name + ".ogv");
    if (path.empty()) return nullptr;
    Bytes file = isOfFilm ? Files::ReadAll(path) : ReadEnds(path);
    if (isOfFilm && Vorbis::ReadHead(file).channels == 0) return nullptr;  // a silent one
    AudioClip* clip = FromFile(name, std::move(file));
    if (clip->readFile) clip->readFile = [path] { return Files::ReadAll(path); };  // it need not stay in memory
    return clip;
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
    clip->readFile = [kept = std::make_shared<const Bytes>(std::move(file))] { return *kept; };
    return clip;
}

const bool AudioClip::hasLoader = Assets::AddLoader(TypeOf<AudioClip>(), Load);

float AudioClip::Length() const {
    return static_cast<float>(static_cast<double>(values) / channels / std::max(1, frequency));
}

AudioClip::Sound AudioClip::Decode(const std::function<Bytes()>& readFile) {
    try {
        return std::make_shared<std::vector<int16_t>>(Vorbis::Decode(readFile()));
    } catch (const FileError& error) {
        Log::Error(error.what());
        return std::make_shared<std::vector<int16_t>>();
    }
}

struct AudioClip::Decoding {
    const std::function<Bytes()> readFile;
    std::once_flag once;
    Sound sound;

    explicit Decoding(const std::function<Bytes()>& readFile) : readFile(readFile) {}

    const Sound& Finish() {
        std::call_once(once, [this] { sound = Decode(readFile); });
        return sound;
    }
};

void AudioClip::ReadAhead() const {
    if (sound || decoding || !readFile) return;
    decoding = std::make_shared<Decoding>(readFile);
    auto job = [decoding = decoding] { decoding->Finish(); };
    decodingWork = OnWorker(job);
}

AudioClip::Sound AudioClip::Ready() const {
    constexpr float Short = 3;  // seconds
    wasUsed = true;
    if (Length() < Short || (decoding && decodingWork->IsDone())) LoadData();
    else ReadAhead();
    return sound;
}

bool AudioClip::LoadData() const {
    if (!sound && readFile) sound = decoding ? decoding->Finish() : Decode(readFile);
    decoding.reset();
    return values > 0;
}

void AudioClip::UnloadData() {
    if (!readFile) return;
    sound.reset();
    decoding.reset();
}

size_t AudioClip::BytesHeld() const { return sound || decoding ? static_cast<size_t>(values) * sizeof(int16_t) : 0; }

void AudioClip::Read(std::span<float> to, int firstValue) const {
    LoadData();
    for (size_t i = 0; i < to.size(); ++i) {
        const size_t place = static_cast<size_t>(firstValue) + i;
        to[i] = sound && place < sound->size() ? (*sound)[place] / 32767.0f : 0;
    }
}

void AudioClip::Write(std::span<const float> from, int firstValue) {
    if (!LoadData()) return;
    readFile = nullptr;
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
