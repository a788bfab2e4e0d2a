#include "engine/core/Clock.h"
#include <cmath>

namespace engine {

static int64_t currentFrame = 0;

int64_t Clock::Frame() { return currentFrame; }

double Clock::Now() { return static_cast<double>(currentFrame) / 60; }

int Clock::Frames(float seconds) {
    double frames = std::ceil(seconds * 60.0 - 0.001);  // 0.1f is a little more than 6 frames
    if (!(frames > 1)) return 1;
    return frames < 2e9 ? static_cast<int>(frames) : 2'000'000'000;
}

bool Clock::Reached(double moment) { return Now() >= moment - 0.1 / 60; }

void Clock::Advance() { ++currentFrame; }

}
