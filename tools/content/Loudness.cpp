#include "tools/content/Loudness.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

namespace {

constexpr double Rate = 48000;

/// A filter of the second order, with its denominator's first figure brought to 1.
struct Filter {
    double b0, b1, b2, a1, a2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double operator()(double x) {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1, x1 = x;
        y2 = y1, y1 = y;
        return y;
    }
};

Filter HighPass(double frequency) {
    const double turn = 2 * std::numbers::pi * frequency / Rate, alpha = std::sin(turn) / std::numbers::sqrt2;
    const double pass = (1 + std::cos(turn)) / 2 / (1 + alpha);
    return {pass, -2 * pass, pass, -2 * std::cos(turn) / (1 + alpha), (1 - alpha) / (1 + alpha)};
}

// What the head does to sound, from the recommendation ITU-R BS.1770.
constexpr Filter Head{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};

double Decibels(double power) { return 10 * std::log10(std::max(power, 1e-12)); }

}

Loudness::Loudness(const Waves& sound) {
    constexpr size_t Step = 2400, StepsInWindow = 4;
    const auto channels = static_cast<size_t>(sound.channels);
    // Of each twentieth of a second.
    std::vector<double> energy(sound.samples.size() / channels / Step + StepsInWindow);
    for (size_t channel = 0; channel < channels; ++channel) {
        Filter head = Head, speaker = HighPass(250);
        for (size_t i = channel; i < sound.samples.size(); i += channels) {
            const double heard = speaker(head(sound.samples[i]));
            energy[i / channels / Step] += heard * heard * (channels == 1 ? 2 : 1);  // one channel plays on both sides
        }
    }
    std::vector<double> powers;
    for (size_t i = 0; i + StepsInWindow <= energy.size(); ++i)
        powers.push_back(std::accumulate(&energy[i], &energy[i] + StepsInWindow, 0.0) / (Step * StepsInWindow));
    atMost = Decibels(*std::max_element(powers.begin(), powers.end()));

    const double pause = std::accumulate(powers.begin(), powers.end(), 0.0) / static_cast<double>(powers.size()) / 10;
    std::erase_if(powers, [pause](double power) { return power < pause; });
    if (!powers.empty())
        onAverage = Decibels(std::accumulate(powers.begin(), powers.end(), 0.0) / static_cast<double>(powers.size()));
}
