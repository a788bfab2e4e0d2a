#pragma once
#include "engine/core/Clock.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Hands out starting times one step apart, so that elements made in one frame do not all load in it.
/// A cancelled wait does not give its turn back. The slicer need not outlive the waits.
class TimeSlicer {
public:
    explicit TimeSlicer(int milliseconds) : _milliseconds(milliseconds) {}

    int64_t ElapsedMilliseconds() const;  // of the game's clock
    void Reset() { _topStack = 0; }
    Task<> WaitDrifting(CancelToken token);  // by one timer
    Task<> WaitPerfect(CancelToken token);   // by a look at the clock in each frame

private:
    int _milliseconds;
    double madeAt = Clock::Now();
    int64_t _topStack = 0;  // the last turn that was handed out

    float Reserve();  // seconds until the new turn
};
