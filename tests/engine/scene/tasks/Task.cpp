#include "engine/scene/tasks/Task.h"
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/frame/Due.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/MainThread.h"
#include "engine/scene/tasks/OnWorker.h"

using namespace engine;

static std::string heard;  // a letter for each thing that happened
static int loggedErrors;

struct Listening {
    Listening() {
        heard.clear(), loggedErrors = 0;
        Log::OnLine.Add(+[](const LogLine& line) { loggedErrors += line.level >= LogLine::Level::Error; });
    }
    ~Listening() { Log::OnLine.RemoveAllListeners(); }
};

static void NextTasks(int frames = 1) {
    while (frames--) Workers::Finish(), Clock::Advance(), Due::Tasks();
}

static Task<> Say(Task<int> after, const char* letter) {
    co_await after;
    heard += letter;
}

static Task<> Click(Task<int> clicked, CancelToken token) {
    try {
        while (!clicked.IsDone()) co_await NextFrame(token);
        heard += "clicked";
    } catch (const Cancelled&) {
        heard += "cancelled";
    }
}

static Task<int> Sum(Task<int> a, Task<int> b) { co_return co_await a + co_await b; }

TEST(Task, GoesOnInItsPlaceOfTheFrameAndNotInsideTheAnswer) {
    Listening listening;
    TaskSource<int> source;
    Task<int> answer = source.GetTask();
    Say(answer, "a"), Say(answer, "b");
    Task<int> sum = Sum(answer, answer);
    EXPECT_THROW(answer.Result(), std::logic_error);
    EXPECT_TRUE(source.Succeed(4));
    EXPECT_FALSE(source.Cancel()) << "only the first answer counts";
    EXPECT_TRUE(answer.IsDone() && !sum.IsDone());
    EXPECT_EQ(heard, "");
    NextTasks();
    EXPECT_EQ(heard, "ab");
    EXPECT_EQ(sum.Result(), 8);
    Say(answer, "c");  // of a task that is done: costs no frame
    EXPECT_EQ(heard, "abc");
}

TEST(Task, HandsErrorsToWhoeverAwaitsAndLogsTheOthers) {
    Listening listening;
    auto fail = []() -> int { throw std::runtime_error("no apple"); };
    {
        Task<int> failed = OnWorker(fail);
        Task<int> sum = Sum(failed, failed);
        NextTasks();
        EXPECT_TRUE(sum.IsFaulted());
        EXPECT_THROW(sum.Result(), std::runtime_error);
    }
    EXPECT_EQ(loggedErrors, 0);
    OnWorker(fail);
    NextTasks(2);
    EXPECT_EQ(loggedErrors, 1);
}

TEST(Task, CancellingEndsWaitsButAnAnswerOfTheSameFrameWins) {
    Listening listening;
    CancelSource source;
    CancelSource follower(source.Token());
    TaskSource<int> click, other;
    Click(click.GetTask(), follower.Token()), Click(other.GetTask(), {});
    NextTasks(3);
    click.Succeed(1), source.Cancel();
    NextTasks();
    EXPECT_EQ(heard, "clicked");
    Click(TaskSource<int>().GetTask(), follower.Token());
    EXPECT_EQ(heard, "clickedcancelled") << "a cancelled token ends the wait inside the call";
    other.Succeed(1);
    NextTasks();
}

static Task<> Sleep(float seconds, CancelToken token) {
    co_await Seconds(seconds, token);
    heard += "awake";
}

TEST(Task, WaitsForWholeFrames) {
    Listening listening;
    Sleep(0.1f, {});
    NextTasks(5);
    EXPECT_EQ(heard, "");
    NextTasks();
    EXPECT_EQ(heard, "awake");
    CancelSource source;
    Task<> sleeping = Sleep(100, source.Token());
    NextTasks(3), source.Cancel(), NextTasks();
    EXPECT_TRUE(sleeping.IsCancelled() && !sleeping.IsFaulted());
    EXPECT_EQ(heard, "awake");
}

TEST(Task, AnswersOfWorkersComeOneFrameAfterTheQuestionInOrder) {
    Listening listening;
    static std::atomic<int> running;
    auto slow = [] {
        for (int i = 0; i < 1000; ++i) running += i;
        return 1;
    };
    auto quick = [] { return 2; };
    Clock::Advance();
    Task<int> first = OnWorker(slow), second = OnWorker(quick);
    Say(first, "1"), Say(second, "2");
    Workers::Finish();
    Due::Tasks();
    EXPECT_FALSE(second.IsDone());
    NextTasks();
    EXPECT_EQ(heard, "12");
    first = OnWorker(slow);
    first.Wait();
    EXPECT_EQ(first.Result(), 1) << "whoever blocked for it may read it at once";
    NextTasks();
}

TEST(Task, WhatWaitsForAWorkerEndsWithTheGame) {
    Listening listening;
    Clock::Advance();
    auto answer = [] { return 1; };
    Say(OnWorker(answer), "last");
    FrameLoop::FinishWork();
    EXPECT_EQ(heard, "last");
}

TEST(Task, WorkersDrawTheirOwnChances) {
    auto draw = [] { return Chance().Below(0, 1'000'000); };
    SeedChance(5);
    Task<int> a = OnWorker(draw), b = OnWorker(draw);
    int next = draw();
    SeedChance(5);
    Task<int> c = OnWorker(draw), d = OnWorker(draw);
    EXPECT_EQ(draw(), next);
    NextTasks();
    EXPECT_NE(a.Result(), b.Result());
    EXPECT_TRUE(a.Result() == c.Result() && b.Result() == d.Result());

    SeedChance(5);
    int first = draw();
    SeedChance(5);
    Workers::Run([] {});  // the engine's own jobs come whenever there is time
    EXPECT_EQ(draw(), first);
}

TEST(Task, PostedActionsRunInOrderWhateverTheyDo) {
    Listening listening;
    MainThread::Post([] { heard += "1", MainThread::Post([] { heard += "4"; }); });
    MainThread::Post([] { throw std::runtime_error("second"); });
    MainThread::Post([] { heard += "3"; });
    NextTasks();
    EXPECT_EQ(heard, "13");
    EXPECT_EQ(loggedErrors, 1);
    NextTasks();
    EXPECT_EQ(heard, "134");
}
