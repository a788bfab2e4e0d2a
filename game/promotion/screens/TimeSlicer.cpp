#include "game/promotion/screens/TimeSlicer.h"
#include <algorithm>
#include <cmath>
#include "engine/scene/tasks/Cancelled.h"

int64_t TimeSlicer::ElapsedMilliseconds() const { return std::llround((Clock::Now() - madeAt) * 1000); }

float TimeSlicer::Reserve() {
    const int64_t now = ElapsedMilliseconds();
    _topStack = std::max(_topStack + _milliseconds, now);
    return static_cast<float>(_topStack - now) / 1000;
}

Task<> TimeSlicer::WaitDrifting(CancelToken token) {
    if (const float delay = Reserve(); delay > 0) co_await Seconds(delay, token);
    if (token.IsCancelled()) throw Cancelled();
}

Task<> TimeSlicer::WaitPerfect(CancelToken token) {
    const double turn = Clock::Now() + Reserve();
    while (!Clock::Reached(turn)) co_await NextFrame(token);
    if (token.IsCancelled()) throw Cancelled();
}
