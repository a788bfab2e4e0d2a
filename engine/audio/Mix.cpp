#include "engine/audio/Mix.h"
#include <algorithm>
#include <cmath>

namespace engine {

namespace {

void Advance(Voice& voice, int frames) {
    voice.position += voice.step * frames;
    if (voice.loop) voice.position = std::fmod(voice.position, voice.Length());
}

void AddVoice(Voice& voice, float* out, int frames) {
    static constexpr int16_t silence[2] = {0, 0};
    const double length = voice.Length();
    const size_t channels = static_cast<size_t>(voice.channels), second = channels > 1 ? 1 : 0;
    const float toLeft = (voice.left - voice.lastLeft) / static_cast<float>(frames);
    const float toRight = (voice.right - voice.lastRight) / static_cast<float>(frames);
    float left = voice.lastLeft / 32767.0f, right = voice.lastRight / 32767.0f;

    for (int i = 0; i < frames; ++i, voice.position += voice.step) {
        if (voice.position >= length) {
            if (!voice.loop) break;
            voice.position = std::fmod(voice.position, length);
        }
        const size_t place = static_cast<size_t>(voice.position);
        const float share = static_cast<float>(voice.position - static_cast<double>(place));
        const int16_t* a = &voice.values[place * channels];
        const int16_t* b = static_cast<double>(place + 1) < length ? a + channels
                           : voice.loop                            ? voice.values.data()
                                                                   : silence;
        left += toLeft / 32767.0f;
        right += toRight / 32767.0f;
        out[2 * i] += left * (a[0] + static_cast<float>(b[0] - a[0]) * share);
        out[2 * i + 1] += right * (a[second] + static_cast<float>(b[second] - a[second]) * share);
    }
}

}

void Mix(std::span<Voice> voices, float* out, int frames) {
    std::fill(out, out + 2 * frames, 0.0f);
    for (Voice& voice : voices) {
        if (voice.values.empty()) continue;
        const bool isHeard = voice.left != 0 || voice.right != 0 || voice.lastLeft != 0 || voice.lastRight != 0;
        if (isHeard) AddVoice(voice, out, frames);
        else Advance(voice, frames);
        voice.lastLeft = voice.left;
        voice.lastRight = voice.right;
    }
}

void Limiter::Limit(std::span<float> stereo) {
    constexpr float recovery = 1 + 1 / 16000.0f;  // twice as loud within a quarter of a second
    for (size_t i = 0; i + 1 < stereo.size(); i += 2) {
        const float peak = std::max(std::abs(stereo[i]), std::abs(stereo[i + 1]));
        gain = std::min({gain * recovery, 1.0f, 1 / std::max(peak, 1.0f)});
        stereo[i] *= gain;
        stereo[i + 1] *= gain;
    }
}

}
