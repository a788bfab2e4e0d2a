#include "engine/audio/Mix.h"
#include <cmath>
#include <gtest/gtest.h>
#include <numbers>
#include <vector>

using namespace engine;

namespace {

Voice VoiceOf(std::span<const int16_t> values, int channels = 1) {
    Voice voice;
    voice.values = values;
    voice.channels = channels;
    voice.left = voice.right = voice.lastLeft = voice.lastRight = 1;
    return voice;
}

std::vector<float> Left(std::span<Voice> voices, int frames) {
    std::vector<float> out(2 * static_cast<size_t>(frames), 9), left;
    Mix(voices, out.data(), frames);
    for (size_t i = 0; i < out.size(); i += 2) left.push_back(out[i]);
    return left;
}

const int16_t ramp[] = {0, 8192, 16384, 24576};
constexpr float quarter = 8192 / 32767.0f;

}

TEST(Mix, AVoiceEndsOrLoopsWithoutGap) {
    Voice once = VoiceOf(ramp), loop = VoiceOf(ramp);
    loop.loop = true;
    EXPECT_EQ(Left({&once, 1}, 6), (std::vector<float>{0, quarter, 2 * quarter, 3 * quarter, 0, 0}));
    EXPECT_TRUE(once.IsOver());
    EXPECT_EQ(Left({&loop, 1}, 6), (std::vector<float>{0, quarter, 2 * quarter, 3 * quarter, 0, quarter}));
    EXPECT_EQ(Left({&loop, 1}, 2), (std::vector<float>{2 * quarter, 3 * quarter}));
}

TEST(Mix, HalfPitchReadsBetweenTheSamplesAlsoOverTheSeam) {
    Voice loop = VoiceOf(ramp);
    loop.loop = true;
    loop.step = 0.5;
    const std::vector<float> left = Left({&loop, 1}, 9);
    for (size_t i = 0; i < 7; ++i) EXPECT_FLOAT_EQ(left[i], static_cast<float>(i) * quarter / 2);
    EXPECT_FLOAT_EQ(left[7], 1.5f * quarter);
    EXPECT_EQ(left[8], 0);
}

TEST(Mix, GainsRamp) {
    const std::vector<int16_t> full(100, 32767);
    Voice fading = VoiceOf(full);
    fading.left = 0;
    const std::vector<float> left = Left({&fading, 1}, 4);
    EXPECT_NEAR(left[0], 0.75f, 1e-5);
    EXPECT_NEAR(left[3], 0, 1e-5);
    EXPECT_EQ(Left({&fading, 1}, 1)[0], 0);
}

TEST(Mix, TenLoudVoicesAreTurnedDownAndKeepTheirShape) {
    constexpr int period = 480, frames = 40 * period;
    std::vector<int16_t> wave;
    for (int i = 0; i < period; ++i)
        wave.push_back(static_cast<int16_t>(std::lround(30000 * std::sin(2 * std::numbers::pi * i / period))));
    std::vector<Voice> voices(10, VoiceOf(wave));
    for (Voice& voice : voices) voice.loop = true;
    std::vector<float> out(2 * frames);
    Mix(voices, out.data(), frames);
    Limiter limiter;
    limiter.Limit(out);

    const float* last = &out[2 * (frames - period)];
    for (float value : out) ASSERT_LE(std::abs(value), 1);
    for (int i = 0; i < period; ++i) EXPECT_NEAR(last[2 * i], static_cast<float>(wave[i]) / 30000, 0.03);

    std::vector<float> quiet(2 * 48000, 0.5f);
    limiter.Limit(quiet);
    EXPECT_LT(quiet.front(), 0.1f);
    EXPECT_EQ(quiet.back(), 0.5f);
}

TEST(Mix, SilentVoicesRunOnAtTheSamePace) {
    Voice heard = VoiceOf(ramp), silent = VoiceOf(ramp);
    silent.left = silent.right = silent.lastLeft = silent.lastRight = 0;
    for (Voice* voice : {&heard, &silent}) {
        voice->loop = true;
        voice->step = 0.9;
        Left({voice, 1}, 77);
    }
    EXPECT_NEAR(heard.position, silent.position, 1e-9);
}

TEST(Mix, StereoClipsKeepTheirSides) {
    const int16_t sides[] = {32767, 0, 32767, 0};
    Voice voice = VoiceOf(sides, 2);
    float out[4];
    Mix({&voice, 1}, out, 2);
    EXPECT_EQ(out[0], 1);
    EXPECT_EQ(out[1], 0);
    EXPECT_EQ(voice.Length(), 2);
}
