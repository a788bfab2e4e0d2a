#include "engine/audio/Loudspeaker.h"
#include <SDL.h>
#include <algorithm>
#include <cstdlib>
#include <span>
#include <stdexcept>
#include <utility>
#include "engine/core/Log.h"

namespace engine {

namespace {

SDL_AudioDeviceID device = 0;

// Guarded by the lock of the device. The callback reads the voices only; what their sounds hold is let go
// by the main thread, so that nothing is freed in the callback.
std::vector<Voice> heardVoices;
std::vector<AudioClip::Sound> heardSounds;
Limiter limiter;  // the callback's own

Loudspeaker::Recording* recording = nullptr;  // only without a device

void Fill(std::span<float> stereo) {
    constexpr int ramp = 128;  // gains change within 2.7 ms
    float* out = stereo.data();
    for (int left = static_cast<int>(stereo.size() / 2); left > 0; left -= ramp, out += 2 * ramp)
        Mix(heardVoices, out, std::min(left, ramp));
    limiter.Limit(stereo);
}

void FillBuffer(void*, Uint8* bytes, int size) {
    Fill({reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float)});
}

void Close() { SDL_CloseAudioDevice(std::exchange(device, 0)); }

}

void Loudspeaker::Open() {
    if (device) return;
    SDL_AudioSpec wanted{};
    wanted.freq = 48000;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = FillBuffer;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device) return Log::Warning(std::string("No sound: ") + SDL_GetError());
    std::atexit(Close);  // or the callback would outlive its lists
    SDL_PauseAudioDevice(device, 0);
}

void Loudspeaker::SetPaused(bool paused) {
    if (device) SDL_PauseAudioDevice(device, paused);
}

void Loudspeaker::Record(Recording* wanted) {
    if (device) throw std::logic_error("the device takes what is heard");
    recording = wanted;
}

void Loudspeaker::Play(std::vector<Voice>& voices, std::vector<AudioClip::Sound>& sounds) {
    if (device || recording) {
        voices.reserve(voices.size() + heardVoices.size());  // nothing is allocated under the lock
        sounds.reserve(voices.capacity());
        const auto started = static_cast<ptrdiff_t>(voices.size());
        if (device) SDL_LockAudioDevice(device);
        for (size_t i = 0; i < heardVoices.size(); ++i) {
            Voice old = heardVoices[i];
            const auto same = std::find_if(voices.begin(), voices.begin() + started,
                                           [&](const Voice& v) { return v.run == old.run; });
            if (same != voices.begin() + started) {
                same->position = old.position;
                same->lastLeft = old.lastLeft;
                same->lastRight = old.lastRight;
            } else if (!old.IsOver() && (old.runsOut || old.lastLeft != 0 || old.lastRight != 0)) {
                if (!old.runsOut) old.left = old.right = 0;
                voices.push_back(old);
                sounds.push_back(heardSounds[i]);
            }
        }
        heardVoices.swap(voices);
        heardSounds.swap(sounds);
        if (device) SDL_UnlockAudioDevice(device);
    }
    if (recording) {
        constexpr size_t frame = 2 * 48000 / 60;
        recording->stereo.resize(recording->stereo.size() + frame);
        Fill(std::span(recording->stereo).last(frame));
        recording->gains.push_back(limiter.Gain());
    }
    voices.clear();
    sounds.clear();
}

}
