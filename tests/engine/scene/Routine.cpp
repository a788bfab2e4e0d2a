#include "engine/scene/Routine.h"
#include <functional>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/Task.h"

namespace engine::tests {

static std::string said;  // what the routines did, with the frame since the test began
static int64_t firstFrame;

static void Say(std::string word) {
    said += (said.empty() ? "" : " ") + word + std::to_string(Clock::Frame() - firstFrame);
}

class Worker : public Component {
public:
    Ref<Component> partner;
    int value = 0;
    std::function<void()> onUpdate;
    RoutineHandle kept;

    Routine Wait(float seconds, std::string word) {
        co_await Seconds(seconds);
        Say(word);
    }
    Routine Ends() {
        co_await EndOfFrame();
        Say("a");
        co_await EndOfFrame();
        Say("b");
        co_await NextFrame();
        co_await EndOfFrame();
        Say("c");
    }
    Routine Physics() {
        co_await PhysicsStep();
        Say("p");
    }
    Routine StopsItself() {
        co_await NextFrame();
        StopRoutines();
        Say("stopped");
        co_await NextFrame();
        Say("never");
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("spilled");
    }
    Routine Catches() {
        std::string caught;
        try {
            co_await Fails();
        } catch (const std::exception& error) {
            caught = error.what();
        }
        Say(caught);
    }
    Routine Child() {
        ++value;
        co_return;
    }
    Routine ManyChildren() {
        for (int i = 0; i < 1'000'000; ++i) co_await Child();
        co_await NextFrame();
        Say("done");
    }
    Routine Chain() {
        co_await NextFrame();
        if (++value < 100'000) StartRoutine(Chain());
    }
    Routine OutlivesItsAuthor() {
        while (IsAlive()) co_await NextFrame();
        Say("orphan" + std::to_string(value));
    }
    Routine AddsUp() {
        while (true) {
            ++value;
            co_await NextFrame();
        }
    }
    void Count() { ++value; }
    void Called() { Say("call"); }
    void Failing() { Say("fail"), throw std::runtime_error("again"); }
    void CancelsOthers() { Say("cancel"), CancelCalls(&Worker::Called); }

protected:
    void Update() override {
        if (onUpdate) std::exchange(onUpdate, nullptr)();
    }

private:
    static void Describe(TypeBuilder<Worker>& type) {
        type.Name("Tests", "Routine.Worker");
        type.Base<Component>();
    }
    friend TypeAccess;
};

struct Stranger : Component {
    void Visit() {}
};

static int loggedLines;

class Routine : public testing::Test {
protected:
    Worker& worker = SceneObject::Create("Worker").Add<Worker>();

    void SetUp() override {
        FrameLoop::Step(1);
        said.clear(), loggedLines = 0, firstFrame = Clock::Frame();
        Log::OnLine.Add(+[](const LogLine&) { ++loggedLines; });
    }
    void TearDown() override {
        Steps::DestroyEverything();
        Log::OnLine.RemoveAllListeners();
    }
    static std::string After(int frames) {
        FrameLoop::Step(frames);
        return std::exchange(said, "");
    }
    /// Runs it in the per-frame steps of the next frame, which counts as frame 0.
    void InUpdate(std::function<void()> action) {
        ++firstFrame;
        worker.onUpdate = std::move(action);
    }
};

TEST_F(Routine, CountsItsWaitsFromTheFrameInWhichTheyBegin) {
    InUpdate([&] {
        worker.StartRoutine(worker.Wait(0, "zero"));
        worker.StartRoutine(worker.Wait(0.1f, "tenth"));
        worker.StartRoutine(worker.Ends());
        worker.StartRoutine(worker.Physics());
    });
    EXPECT_EQ(After(8), "a0 p1 zero1 b1 c2 tenth6");
}

TEST_F(Routine, GoesOnInOrderOfStartAndBehindTheTimers) {
    worker.StartRoutine(worker.Wait(0.05f, "x"));
    worker.StartRoutine(worker.Wait(0.05f, "y"));
    worker.CallLater(&Worker::Called, 0.05f);
    EXPECT_EQ(After(4), "call3 x3 y3");
}

TEST_F(Routine, StoppedFromInsideFinishesItsStretch) {
    worker.StartRoutine(worker.StopsItself());
    worker.StartRoutine(worker.Wait(0, "other"));
    EXPECT_EQ(After(5), "stopped1");
}

TEST_F(Routine, HandleSaysOnlyThatOneWaits) {
    RoutineHandle waiting = worker.StartRoutine(worker.Wait(1, "x"));
    EXPECT_TRUE(waiting);
    EXPECT_FALSE(worker.StartRoutine(worker.Child())) << "ended in its first stretch";
    worker.StopRoutine(waiting);
    worker.StopRoutine({});
    EXPECT_EQ(After(61), "");
    EXPECT_TRUE(waiting);
}

TEST_F(Routine, EndsForGoodWhenItsObjectIsSwitchedOff) {
    worker.StartRoutine(worker.Wait(0.1f, "x"));
    worker.CallLater(&Worker::Called, 0.1f);
    worker.SetEnabled(false);
    EXPECT_EQ(After(1), "");
    worker.Owner().SetActive(false);
    EXPECT_EQ(loggedLines, 0);
    EXPECT_FALSE(worker.StartRoutine(worker.Child()));
    EXPECT_EQ(loggedLines, 1);
    EXPECT_EQ(worker.value, 0);
    worker.Owner().SetActive(true);
    EXPECT_EQ(After(8), "call6");
}

TEST_F(Routine, HandsErrorsToItsParentOrTheLog) {
    worker.StartRoutine(worker.Catches());
    EXPECT_EQ(After(1), "spilled1");
    EXPECT_EQ(loggedLines, 0);
    worker.StartRoutine(worker.Fails());
    After(1);
    EXPECT_EQ(loggedLines, 1);
}

TEST_F(Routine, NeedsNoRoomForManyInARow) {
    worker.StartRoutine(worker.ManyChildren());
    EXPECT_EQ(After(1), "done1");
    EXPECT_EQ(worker.value, 1'000'000);
    worker.value = 0;
    worker.StartRoutine(worker.Chain());
    while (worker.value < 100'000) FrameLoop::Step(1000);
}

TEST_F(Routine, CopiesRunSideBySide) {
    int frames = 0;
    for (; worker.value <= 1000; ++frames) {  // a held button starts one more in every frame
        worker.onUpdate = [&] { worker.StartRoutine(worker.AddsUp()); };
        FrameLoop::Step(1);
    }
    EXPECT_EQ(frames, 45);
}

static Task<> CountFrames(Worker* worker) {
    while (worker->value >= 0) {
        ++worker->value;
        co_await NextFrame();
    }
}

TEST_F(Routine, WaitingAllocatesNothingOnceWarm) {
    worker.StartRoutine(worker.AddsUp());
    worker.CallRepeatedly(&Worker::Count, 0, 0);
    CountFrames(&worker);
    FrameLoop::Step(10);
    worker.value = 0;
    FrameLoop::Step(10);
    EXPECT_EQ(FrameLoop::LastStats().allocations, 0);
    EXPECT_EQ(worker.value, 30);
    worker.CancelCalls(), worker.StopRoutines(), worker.value = -1;
    FrameLoop::Step(1);
}

TEST_F(Routine, BelongsToWhoStartedItAndNotToItsAuthor) {
    Worker& author = SceneObject::Create("Author").Add<Worker>();
    author.value = 7;
    worker.StartRoutine(author.OutlivesItsAuthor());
    After(3);
    DestroyNow(&author.Owner());
    EXPECT_EQ(After(2), "orphan74");
    worker.StartRoutine(worker.Wait(0, "x"));
    DestroyNow(&worker);
    EXPECT_EQ(After(2), "");
}

TEST_F(Routine, TaggedOnesReplaceEachOtherAndOutlastDeactivation) {
    Worker& other = SceneObject::Create("Other").Add<Worker>();
    TaggedRoutines::Run(worker, "move", worker.Wait(0.1f, "replaced"));
    TaggedRoutines::Run(worker, "move", worker.Wait(0.1f, "late"), TaggedRoutines::Phase::Late);
    TaggedRoutines::Run(worker, "mover", worker.Wait(0.1f, "early"));
    TaggedRoutines::Run(other, "move", other.Wait(0.2f, "dead"));
    TaggedRoutines::Run(worker, "pour", worker.Wait(0.1f, "stopped"));
    TaggedRoutines::Stop(worker, "pour");
    TaggedRoutines::Stop(other, "mover");
    worker.StopRoutines();
    worker.Owner().SetActive(false);
    EXPECT_EQ(After(6), "early6 late6");
    DestroyNow(&other);
    EXPECT_EQ(After(20), "");
}

TEST_F(Routine, TimersKeepTheirRhythmAndTheirOrder) {
    worker.CallRepeatedly(&Worker::Failing, 0.1f, 0.05f);
    worker.CallRepeatedly(&Worker::Called, 0, 0.1f);
    EXPECT_EQ(After(12), "call1 fail6 call7 fail9 fail12");
    EXPECT_EQ(loggedLines, 3);
    worker.CancelCalls();
    worker.CallLater(&Worker::Called, 0);
    worker.CallLater(&Worker::CancelsOthers, 0);
    worker.CallLater(&Worker::Called, 0), worker.CallLater(&Worker::Called, 1);
    EXPECT_EQ(After(70), "call13 cancel13");
    worker.CallLater(&Component::StopRoutines, 0);  // of a base
    worker.StartRoutine(worker.Wait(0.1f, "never"));
    EXPECT_EQ(After(10), "");
    EXPECT_THROW(worker.CallLater(&Stranger::Visit, 0), std::bad_cast);
    worker.CallLater(&Worker::Called, 0);
    DestroyNow(&worker);
    EXPECT_EQ(After(2), "");
}

}

template struct Registered<engine::tests::Worker>;
