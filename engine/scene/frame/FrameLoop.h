#pragma once
#include <cstdint>
#include "engine/scene/frame/FrameStep.h"

namespace engine {

/// Runs the frames. Every kind of work has one fixed place in a frame; FrameLoop.cpp is the list.
namespace FrameLoop {
/// Until the game quits, 60 frames a second. A late machine catches up at most three before the next
/// picture; the rest of the delay is dropped.
void Run();

/// 60, or more while something loads: the loop then takes the time between frames instead of sleeping.
/// The number of frames a second never changes.
extern int targetFramerate;

// For the driver, which does not sleep or catch up; only the last frame is drawn.
void Step(int frames);
int Settle(int atMost);  // until nothing loads or works in the background; answers the frames taken

/// For the program's end: what workers do is finished, and the tasks that wait for them go on.
void FinishWork();

struct Stats {
    float updateMilliseconds = 0;  // everything but drawing
    int64_t allocations = 0;       // on the main thread; only development builds count them
};
Stats LastStats();  // of the last frame

// What a frame does. Another list is used from the next frame on.
const FrameStep& Default();
const FrameStep& Current();
void Install(FrameStep loop);
}

}
