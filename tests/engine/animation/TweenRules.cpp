#include <cmath>
#include <gtest/gtest.h>
#include "engine/animation/Tween.h"
#include "engine/animation/TweenAnimation.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Allocations.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Phases.h"

using namespace engine;

namespace {

/// Notes in which frame the tweens of its object call it, and may ask for another one.
class TweenProbe : public Component {
public:
    std::vector<int> ended;
    std::vector<float> numbers;
    int64_t start = Clock::Frame();
    bool asksAgain = false;
    Tween next;

    void End() {
        ended.push_back(static_cast<int>(Clock::Frame() - start));
        if (asksAgain) Tweens::Start(&Owner(), next);
    }
    void Number(float number) { numbers.push_back(number); }

    static void Describe(TypeBuilder<TweenProbe>& type) {
        type.Name("Test", "TweenProbe");
        type.Base<Component>();
        type.Method("End", &TweenProbe::End);
        type.Method("Number", &TweenProbe::Number);
    }
};

class TweenRules : public testing::Test {
protected:
    SceneObject& object = SceneObject::Create("Tweened");
    Transform& place = object.Place();
    TweenProbe& probe = object.Add<TweenProbe>();

    ~TweenRules() override {
        DestroyNow(&object);
        Tweens::StopAll();
    }
    static void Run(int frames) { FrameLoop::Step(frames); }
};

using Calls = std::vector<int>;
constexpr Vec3 one{1, 1, 1};

}

template struct Registered<TweenProbe>;

TEST_F(TweenRules, BounceEndsAtExactlyOne) {
    Tweens::Start(&object, {.kind = TweenKind::ScaleTo, .to = Vec2{1.1f, 1.1f}, .time = 0.2f, .ease = Ease::InOutSine});
    Tweens::Start(&object,
                  {.kind = TweenKind::ScaleTo, .to = Vec2{1, 1}, .time = 0.2f, .delay = 0.2f, .ease = Ease::InOutSine});
    Run(12);
    EXPECT_EQ(place.Scale(), Vec3(1.1f, 1.1f, 1));
    Run(11);
    EXPECT_NE(place.Scale(), one);
    Run(1);
    EXPECT_EQ(place.Scale(), one);
}

TEST_F(TweenRules, WallShutsBeforeItOpens) {
    place.SetPosition({5, 6, 7});
    Tweens::Start(&object, {.to = OnlyX(1), .time = 0.25f});
    Tweens::Start(&object, {.to = OnlyX(2), .time = 0.25f, .delay = 0.25f});
    Run(15);
    EXPECT_EQ(place.Position(), Vec3(1, 6, 7));
    Run(15);
    EXPECT_EQ(place.Position(), Vec3(2, 6, 7));
}

TEST_F(TweenRules, Turns) {
    struct Case {
        float from;
        Tween tween;
        int half;
        float atHalf;
        int frames;
        float end;
    };
    for (const Case& c :
         {Case{0, {.kind = TweenKind::RotateTo, .to = OnlyZ(355), .ease = Ease::Linear}, 30, 357.5f, 60, 355},
          {60, {.kind = TweenKind::RotateTo, .to = OnlyZ(-80), .speed = 200, .ease = Ease::Linear}, 21, 350, 42, 280},
          {10, {.kind = TweenKind::RotateBy, .to = OnlyZ(-2), .speed = 450, .ease = Ease::Linear}, 24, 190, 96, 10}}) {
        place.SetAngles({0, 0, c.from});
        probe.ended.clear();
        Tween tween = c.tween;
        tween.then = {&probe, &TweenProbe::End};
        probe.start = Clock::Frame();
        Tweens::Start(&object, tween);
        Run(c.half);
        EXPECT_NEAR(place.Angles().z, c.atHalf, 1e-3f);
        Run(c.frames - c.half);
        EXPECT_NEAR(place.Angles().z, c.end, 1e-4f);
        EXPECT_EQ(probe.ended, Calls{c.frames});
    }
}

TEST_F(TweenRules, NoWayToGoIsReportedInTheNextFrame) {
    Tweens::Start(&object, {.to = Vec3(), .speed = 0.3f, .then = {&probe, &TweenProbe::End}});
    Run(3);
    EXPECT_EQ(probe.ended, Calls{1});
}

TEST_F(TweenRules, PunchesEndWhereTheyBegan) {
    place.SetScale({0.7f, 0.7f, 1});
    for (const bool isStopped : {false, true}) {
        Tweens::Start(&object, {.kind = TweenKind::PunchScale, .to = Vec2{1.1f, 1.1f}, .time = 0.2f});
        Run(3);
        EXPECT_GT(std::abs(place.Scale().x - 0.7f), 0.1f);
        Tweens::Start(&object, {.kind = TweenKind::PunchScale, .to = Vec2{1.2f, 1.2f}, .time = 0.2f});
        Run(isStopped ? 4 : 12);
        if (isStopped) Tweens::Stop(&object);
        EXPECT_EQ(place.Scale(), Vec3(0.7f, 0.7f, 1));
    }
}

TEST_F(TweenRules, AskingForTheRunningOneChangesNothing) {
    for (int i = 0; i < 60; ++i) {
        Tweens::Start(&object, {.kind = TweenKind::RotateBy, .to = OnlyZ(0.25f), .then = {&probe, &TweenProbe::End}});
        Run(1);
    }
    EXPECT_EQ(place.Angles().z, 90);
    Run(60);
    EXPECT_EQ(place.Angles().z, 90);
    EXPECT_EQ(probe.ended, Calls{60});
}

TEST_F(TweenRules, ReplacingGoesOnFromTheValueReached) {
    Tweens::Start(&object, {.to = OnlyX(10), .ease = Ease::Linear, .then = {&probe, &TweenProbe::End}});
    Tweens::Start(&object, {.kind = TweenKind::ScaleTo, .to = Vec3(2, 2, 2), .ease = Ease::Linear});  // another family
    Run(30);
    Tweens::Start(&object, {.to = OnlyX(0), .ease = Ease::Linear});
    Run(30);
    EXPECT_NEAR(place.Position().x, 2.5f, 1e-5f);
    EXPECT_EQ(place.Scale(), Vec3(2, 2, 2));
    Tweens::Stop(&object);
    Run(30);
    EXPECT_NEAR(place.Position().x, 2.5f, 1e-5f);
    EXPECT_EQ(probe.ended, Calls{});
}

TEST_F(TweenRules, LoopsReportEachCycleUntilReplaced) {
    Tween swing{.to = OnlyX(3),
                .time = 0.5f,
                .ease = Ease::Linear,
                .loop = TweenLoop::PingPong,
                .then = {&probe, &TweenProbe::End}};
    Tweens::Start(&object, swing);
    Run(45);
    EXPECT_NEAR(place.Position().x, 1.5f, 1e-5f);
    probe.asksAgain = true;  // first for the same, which goes on, then for another
    probe.next = swing;
    Run(46);
    EXPECT_NEAR(place.Position().x, 0.1f * 29, 1e-5f);
    probe.next = {.to = OnlyX(7), .time = 0.1f};
    Run(100);
    EXPECT_EQ(probe.ended, (Calls{30, 60, 90, 120}));
    EXPECT_EQ(place.Position().x, 7);

    Tweens::Start(
        &object,
        {.kind = TweenKind::RotateBy, .to = OnlyZ(0.5f), .time = 0.5f, .ease = Ease::Linear, .loop = TweenLoop::Loop});
    Run(31);
    EXPECT_NEAR(place.Angles().z, 6, 1e-4f);
}

TEST_F(TweenRules, ReportsWhileInactiveButNotWhenDestroyed) {
    SceneObject& other = SceneObject::Create("Hearer");
    TweenProbe& hearer = other.Add<TweenProbe>();
    Tweens::Start(&object, {.to = OnlyX(3), .time = 0.1f, .onComplete = "End", .completeTarget = &other});
    object.SetActive(false);
    Run(6);
    EXPECT_EQ(hearer.ended, Calls{6});

    SceneObject& dying = SceneObject::Create("Dying");
    Tweens::Start(&dying, {.to = OnlyX(3), .time = 0.1f, .onComplete = "End", .completeTarget = &other});
    DestroyNow(&dying);
    Run(6);
    EXPECT_EQ(hearer.ended.size(), 1u);
    DestroyNow(&other);
}

TEST_F(TweenRules, AnElementWithoutRectangleStaysWhereItIs) {
    Tweens::Start(&object, {.kind = TweenKind::AnchorTo, .to = Vec2{1, 1}, .time = 0.1f, .delay = 0.1f});
    Run(20);
    EXPECT_EQ(object.Place().Position(), Vec3{});
}

TEST_F(TweenRules, GoesThroughPointsAtEvenPace) {
    const std::vector<Vec3> points{{1, 0}, {3, 1}, {6, 1}};
    Tweens::Start(&object, {.to = points, .ease = Ease::Linear});
    Run(1);
    const float step = place.Position().Length();
    for (int i = 1; i < 60; ++i) {
        const Vec3 last = place.Position();
        Run(1);
        EXPECT_NEAR((place.Position() - last).Length(), step, step / 50) << i;
        if (i == 9) {
            EXPECT_GT(place.Position().x, 0.9f);
        }
    }
    EXPECT_EQ(place.Position(), points.back());
}

TEST_F(TweenRules, AddsAlongOwnOrWorldAxes) {
    place.SetAngles({0, 0, 90});
    Tweens::Start(&object, {.kind = TweenKind::MoveBy, .to = OnlyX(2), .time = 0.1f});
    Run(6);
    EXPECT_NEAR(place.Position().y, 2, 1e-5f);
    Tweens::Start(&object, {.kind = TweenKind::MoveBy, .to = OnlyX(2), .time = 0.1f, .ownAxes = false});
    Run(6);
    EXPECT_NEAR(place.Position().x, 2, 1e-5f);
    EXPECT_NEAR(place.Position().y, 2, 1e-5f);
}

TEST_F(TweenRules, HandsOutNumbers) {
    Tween count{.kind = TweenKind::Value, .time = 0.05f, .ease = Ease::Linear};
    count.onUpdate = "Number", count.onComplete = "End";
    Tweens::Start(&object, count);
    Run(5);
    EXPECT_EQ(probe.numbers, (std::vector<float>{1 / 3.f, 2 / 3.f, 1}));
    EXPECT_EQ(probe.ended, Calls{3});

    count.onUpdate = count.onComplete = "";
    count.meanwhile = {&probe, &TweenProbe::Number}, count.then = {&probe, &TweenProbe::Number, 7};
    probe.numbers.clear();
    Tweens::Start(&object, count);
    Run(5);
    EXPECT_EQ(probe.numbers, (std::vector<float>{1 / 3.f, 2 / 3.f, 1, 7}));
}

TEST_F(TweenRules, StopsByKindAndName) {
    Tweens::Start(&object, {.to = OnlyX(1), .time = 0.1f, .name = "left"});
    Tweens::Start(&object, {.kind = TweenKind::ScaleTo, .to = Vec3(2, 2, 2), .time = 0.1f});
    Tweens::Start(&object, {.to = OnlyX(5), .time = 0.1f, .delay = 0.2f, .name = "left"});
    Tweens::Stop(&object, "left");
    Tweens::Stop(&object, TweenKind::PunchScale);
    Run(30);
    EXPECT_EQ(place.Position(), Vec3());
    EXPECT_EQ(place.Scale(), one);
}

TEST_F(TweenRules, DesignersListTellsOfEachEnd) {
    auto& list = object.Add<TweenAnimation>();
    list.entries.resize(2);
    list.entries[0] = {&object, {.to = OnlyX(4), .time = 0.1f, .onComplete = "End"}, {}};
    list.entries[1] = {&object, {.kind = TweenKind::RotateBy, .loop = TweenLoop::Loop}, {}};
    list.entries[0].OnCompleted.Add(&probe, &TweenProbe::End);
    EXPECT_FALSE(list.entries[0].Loops());
    EXPECT_TRUE(list.entries[1].Loops());
    list.Play();
    Run(10);
    EXPECT_EQ(probe.ended, (Calls{6, 6}));
}

TEST_F(TweenRules, RunningOnesAllocateNothing) {
    Tweens::Start(&object, {.to = Vec3(3, 4, 5), .loop = TweenLoop::PingPong});
    Tweens::Start(&object, {.kind = TweenKind::ShakeScale, .to = Vec3(1, 1, 1), .loop = TweenLoop::Loop});
    Run(2);
    for (int i = 0; i < 70; ++i) {
        const int64_t before = Allocations();
        Phases::Animate();
        EXPECT_EQ(Allocations(), before);
    }
}
