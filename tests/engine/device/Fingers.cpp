#include "engine/device/Fingers.h"
#include <SDL_events.h>
#include <gtest/gtest.h>
#include <string>
#include "engine/device/Window.h"
#include "engine/device/WindowFingers.h"

using namespace engine;

static constexpr FingerAction Down = FingerAction::Down, Move = FingerAction::Move, Up = FingerAction::Up;

/// The list of the next frame: "id phase x+way" for each finger.
static std::string NextFingers() {
    static const char* phases[] = {"began", "moved", "rests", "ended", "cancelled"};
    Fingers::BeginFrame();
    std::string text;
    for (const Finger& finger : Fingers::All()) {
        if (!text.empty()) text += ", ";
        text += std::to_string(finger.id) + " " + phases[static_cast<int>(finger.phase)] + " " +
                std::to_string(static_cast<int>(finger.position.x)) + "+" +
                std::to_string(static_cast<int>(finger.delta.x));
    }
    return text;
}

static void NoFingers() {
    Fingers::CancelAll();
    NextFingers();
    ASSERT_EQ(NextFingers(), "");
}

TEST(Fingers, TapLastsTwoFrames) {
    NoFingers();
    EXPECT_TRUE(Fingers::Feed({0, Down, {5, 5}}));
    EXPECT_TRUE(Fingers::Feed({0, Up, {5, 5}}));
    EXPECT_EQ(NextFingers(), "0 began 5+0");
    EXPECT_EQ(NextFingers(), "0 ended 5+0");
    EXPECT_EQ(NextFingers(), "");
}

TEST(Fingers, MovesUpWhenAnEarlierOneIsGone) {
    NoFingers();
    Fingers::Feed({0, Down, {1, 0}});
    Fingers::Feed({1, Down, {2, 0}});
    EXPECT_EQ(NextFingers(), "0 began 1+0, 1 began 2+0");
    Fingers::Feed({0, Up, {1, 0}});
    EXPECT_EQ(NextFingers(), "0 ended 1+0, 1 rests 2+0");
    EXPECT_EQ(NextFingers(), "1 rests 2+0");
    EXPECT_FLOAT_EQ(Fingers::Find(1)->deltaTime, 1 / 60.f);
}

TEST(Fingers, WindowJoinsMovesAndDriverDoesNot) {
    for (bool byWindow : {true, false}) {
        NoFingers();
        auto feed = byWindow ? &Fingers::FeedLatest : &Fingers::Feed;
        feed({0, Down, {0, 0}});
        NextFingers();
        for (float x : {10.f, 20.f, 30.f}) feed({0, Move, {x, 0}});
        EXPECT_EQ(NextFingers(), byWindow ? "0 moved 30+30" : "0 moved 10+10");
        EXPECT_EQ(NextFingers(), byWindow ? "0 rests 30+0" : "0 moved 20+10");
        EXPECT_EQ(NextFingers(), byWindow ? "0 rests 30+0" : "0 moved 30+10");
    }
}

TEST(Fingers, RefusesWhatIsNotDown) {
    NoFingers();
    EXPECT_FALSE(Fingers::Feed({3, Move, {1, 1}}));
    EXPECT_FALSE(Fingers::Feed({3, Up, {1, 1}}));
    EXPECT_TRUE(Fingers::Feed({3, Down, {1, 1}}));
    EXPECT_TRUE(Fingers::Feed({3, Up, {1, 1}}));  // the waiting press counts
    EXPECT_FALSE(Fingers::Feed({3, Move, {1, 1}}));
    EXPECT_EQ(NextFingers(), "3 began 1+0");
}

TEST(Fingers, SecondPressEndsTheFirst) {
    NoFingers();
    Fingers::Feed({0, Down, {1, 0}});
    NextFingers();
    Fingers::Take(0);
    Fingers::Feed({0, Down, {9, 0}});
    EXPECT_EQ(NextFingers(), "0 cancelled 1+0");
    EXPECT_TRUE(Fingers::IsOverInterface(0));
    EXPECT_EQ(NextFingers(), "0 began 9+0");
    EXPECT_FALSE(Fingers::IsOverInterface(0));
}

TEST(Fingers, PauseCancels) {
    NoFingers();
    Fingers::Feed({0, Down, {1, 0}});
    NextFingers();
    Fingers::Feed({0, Move, {5, 0}});
    Fingers::Feed({1, Down, {2, 0}});
    Fingers::CancelAll();
    EXPECT_FALSE(Fingers::Feed({0, Move, {6, 0}}));
    EXPECT_EQ(NextFingers(), "0 cancelled 1+0");
    EXPECT_EQ(NextFingers(), "");
    EXPECT_EQ(Fingers::PointerPosition(), (Vec2{1, 0}));
}

TEST(Fingers, HitThePictureInAWindowOfAnotherShape) {
    NoFingers();
    const Rect shown{120, 0, 960, 540};  // of a window 1200 wide
    SDL_Event mouse{}, touch{};
    mouse.button = {SDL_MOUSEBUTTONDOWN, 0, 0, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, 220, 40};
    touch.tfinger = {SDL_FINGERDOWN, 0, 1, 5, 0.75f, 0.5f};
    for (const SDL_Event& event : {mouse, touch}) WindowFingers::Hear(event, shown, {1920, 1080});
    EXPECT_EQ(NextFingers(), "-1 began 200+0, 0 began 1560+0");
    touch.type = SDL_FINGERUP;
    WindowFingers::Hear(touch, shown, {1920, 1080});
}

TEST(Fingers, HearTheWindow) {
    NoFingers();
    auto hear = [](SDL_Event event) { WindowFingers::Hear(event, {0, 0, 960, 540}, {1920, 1080}); };
    auto touch = [&](uint32_t type, SDL_FingerID finger, float x) {
        SDL_Event event{};
        event.tfinger = {type, 0, 1, finger, x, 0.25f};
        hear(event);
    };
    SDL_Event press{};
    press.button = {SDL_MOUSEBUTTONDOWN, 0, 0, 0, SDL_BUTTON_RIGHT, SDL_PRESSED, 1, 0, 100, 40};
    hear(press);
    press.button.button = SDL_BUTTON_LEFT;
    hear(press);
    touch(SDL_FINGERDOWN, 77, 0.5f);
    touch(SDL_FINGERDOWN, 78, 0.25f);
    EXPECT_EQ(NextFingers(), "-1 began 200+0, 0 began 960+0, 1 began 480+0");
    EXPECT_EQ(Fingers::Find(-1)->position.y, 1000);
    EXPECT_EQ(Fingers::Find(0)->position.y, 810);
    touch(SDL_FINGERUP, 77, 0.5f);
    touch(SDL_FINGERDOWN, 79, 0.75f);  // 0 is still on the screen
    EXPECT_EQ(NextFingers(), "-1 rests 200+0, 0 ended 960+0, 1 rests 480+0, 2 began 1440+0");
    touch(SDL_FINGERUP, 78, 0.25f);
    touch(SDL_FINGERUP, 79, 0.75f);
    touch(SDL_FINGERDOWN, 80, 0.5f);
    EXPECT_EQ(NextFingers(), "-1 rests 200+0, 1 ended 480+0, 2 ended 1440+0, 0 began 960+0");
    touch(SDL_FINGERUP, 80, 0.5f);
}

TEST(Fingers, AClickWhosePressWasLostStillCounts) {
    NoFingers();
    SDL_Event release{};
    release.button = {SDL_MOUSEBUTTONUP, 0, 0, 0, SDL_BUTTON_LEFT, SDL_RELEASED, 1, 0, 100, 40};
    WindowFingers::ExpectLostPress();
    for (int i = 0; i < 2; ++i) WindowFingers::Hear(release, {0, 0, 960, 540}, {960, 540});
    EXPECT_EQ(NextFingers(), "-1 began 100+0");
    EXPECT_EQ(NextFingers(), "-1 ended 100+0");
    EXPECT_EQ(NextFingers(), "");  // only the first one
}

TEST(Fingers, TheWaySidewaysIsAShareOfTheScreen) {
    Window::Open(1920, 1080, true);
    NoFingers();
    Fingers::Feed({1, Down, {5, 300}});  // a thumb that rests there
    Fingers::Feed({0, Down, {100, 0}});
    float sum = 0;
    for (float x = 100; x <= 292; x += 48) {
        Fingers::Feed({0, Move, {x, 0}});
        NextFingers();
        sum += Fingers::AxisX(0);
        EXPECT_EQ(Fingers::AxisX(1), 0);
    }
    NextFingers();
    EXPECT_NEAR(sum + Fingers::AxisX(0), 9.6f, 1e-4);
}
