#pragma once
#include <vector>

/// Samples between -1 and 1, interleaved, 48,000 a second and channel.
struct Waves {
    std::vector<float> samples;
    int channels = 1;
};

/// How loud a sound seems on a tablet, in decibels: weighted as in EBU R128, but a small speaker gives little below
/// 250 Hz. One figure is for its loudest fifth of a second, the other for all of it but its pauses.
struct Loudness {
    double atMost = -120, onAverage = -120;

    explicit Loudness(const Waves& sound);
};
