#include "engine/scene/frame/FrameLoop.h"
#include <algorithm>
#include <chrono>
#include <memory>
#include <thread>
#include "engine/core/Allocations.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/App.h"
#include "engine/scene/frame/Due.h"
#include "engine/scene/frame/FramePace.h"
#include "engine/scene/frame/Phases.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/MainThread.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

namespace {

bool isPictureDue = true;
bool isTransferring = false;
double drawingMilliseconds = 0;
FrameLoop::Stats lastStats;

void Draw() {
    Stopwatch drawing;
    Phases::Draw(isPictureDue);
    drawingMilliseconds = drawing.Milliseconds();
}

const FrameStep defaultLoop{"Frame",
                            nullptr,
                            {
                                {"Input", Phases::TakeInput},
                                {"Start", Steps::Start},
                                {"Physics",
                                 nullptr,
                                 {
                                     {"Simulation", Phases::Simulate},
                                     {"Routines", Due::RoutinesBehindPhysics},
                                 }},
                                {"Update",
                                 nullptr,
                                 {
                                     {"Touches", Phases::RouteTouches},
                                     {"Components", Steps::Update},
                                     {"Motion", Phases::Animate},
                                     {"Films", Phases::AdvanceFilms},
                                     {"Sounds", Phases::AdvanceSounds},
                                     {"Timers", Due::Timers},
                                     {"Destruction", Steps::DestroyDue},
                                     {"Routines", Due::Routines},
                                     {"Transfers", [] { isTransferring = Phases::Transfer(); }},
                                     {"Tasks", Due::Tasks},
                                 }},
                                {"LateUpdate",
                                 nullptr,
                                 {
                                     {"Components", Steps::LateUpdate},
                                     {"Routines", Due::LateRoutines},
                                     {"Layout", Phases::LayOut},
                                     {"Sounds", Phases::PlaceSounds},
                                 }},
                                {"Drawing", Draw},
                                {"EndOfFrame", Due::RoutinesAtEndOfFrame},
                                {"Destruction", Steps::Destroy},
                                {"Scenes", Steps::SwitchScenes},
                            }};

std::shared_ptr<const FrameStep> currentLoop = std::make_shared<FrameStep>(defaultLoop);

/// What nobody closer by has caught costs one step of one frame, not the game.
void RunStep(const FrameStep& step) {
    if (step.run) Log::Try(step.run);
    for (const FrameStep& part : step.steps) RunStep(part);
}

void RunFrame(bool withPicture) {
    Clock::Advance();
    isPictureDue = withPicture;
    int64_t allocations = Allocations();
    Stopwatch frame;
    drawingMilliseconds = 0;
    const std::shared_ptr<const FrameStep> loop = currentLoop;  // one of its steps may install another
    RunStep(*loop);
    lastStats = {static_cast<float>(frame.Milliseconds() - drawingMilliseconds), Allocations() - allocations};
}

bool IsWorkPending() { return Steps::IsLoading() || MainThread::HasPosted() || isTransferring; }

}

int FrameLoop::targetFramerate = 60;

const FrameStep& FrameLoop::Default() { return defaultLoop; }

const FrameStep& FrameLoop::Current() { return *currentLoop; }

void FrameLoop::Install(FrameStep loop) { currentLoop = std::make_shared<FrameStep>(std::move(loop)); }

FrameLoop::Stats FrameLoop::LastStats() { return lastStats; }

void FrameLoop::Run() {
    FramePace pace;
    Stopwatch running;
    double last = -34;  // two frames are due at once: one brings the first scene, one its picture
    while (!App::IsQuitting()) {
        if (App::Listen()) last = running.Milliseconds();  // nothing is owed after a pause
        double now = running.Milliseconds();
        int frames = pace.Take((now - last) / 1000);
        last = now;
        for (int i = 1; i <= frames && !App::IsQuitting(); ++i) RunFrame(i == frames);
        if (frames) continue;
        // A higher rate only makes the naps shorter, so that a frame that is due begins sooner.
        std::this_thread::sleep_for(
            std::chrono::duration<double>(std::min(pace.UntilNext(), 1.0 / std::max(targetFramerate, 60))));
    }
}

void FrameLoop::Step(int frames) {
    for (int i = 1; i <= frames && !App::IsPaused() && !App::IsQuitting(); ++i) {
        Workers::Finish();  // their answers then come one frame after the question, always
        RunFrame(i == frames);
    }
}

void FrameLoop::FinishWork() {
    Workers::Finish();
    for (int rounds = 0; rounds < 100; ++rounds) {  // some tasks never run out of work
        Clock::Advance();                           // the answers of workers come one frame after the question
        Due::Tasks();
        Workers::Finish();  // or their speed would tell how many frames go by
        if (!MainThread::HasPosted()) return;
    }
}

int FrameLoop::Settle(int atMost) {
    int taken = 0;
    do {
        Step(1), ++taken;   // what was asked for just now may begin its work in this frame
        Workers::Finish();  // or their speed would tell how many frames it takes
    } while (taken < atMost && IsWorkPending() && !App::IsPaused() && !App::IsQuitting());
    return taken;
}

}
