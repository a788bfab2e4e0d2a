#include "engine/core/Clock.h"
#include <cmath>
#include <gtest/gtest.h>

using namespace engine;

TEST(Clock, RoundsWaitsToFrames) {
    struct {
        float seconds;
        int frames;
    } cases[] = {{0.1f, 6}, {0.2f, 12}, {0.04f, 3}, {0.01f, 1}, {0, 1}, {-1, 1}, {NAN, 1}, {60, 3600}};
    for (auto [seconds, frames] : cases) EXPECT_EQ(Clock::Frames(seconds), frames) << seconds;
}

TEST(Clock, ReachesAKeptMomentInTheSameFrameAllDay) {
    int64_t end = Clock::Frame() + 4 * 3600 * 60;
    while (Clock::Frame() < end) {
        auto moment = static_cast<float>(Clock::Now() + 0.1f);
        int steps = 0;
        while (!Clock::Reached(moment)) Clock::Advance(), ++steps;
        ASSERT_EQ(steps, 6) << "begun at " << Clock::Now() - 0.1;
    }
    EXPECT_EQ(Clock::Now(), static_cast<double>(Clock::Frame()) / 60);
}

TEST(Clock, FramesAddUpInFloats) {  // motions count on these steps
    auto steps = [](float step, float end) {
        int count = 0;
        for (float p = 0; p < end; p += step) ++count;
        return count;
    };
    EXPECT_EQ(steps(5 * Clock::FrameTime, 1), 13);
    EXPECT_EQ(steps(Clock::FrameTime / 0.75f, 0.75f), 34);
    EXPECT_EQ(steps(Clock::FrameTime / 1.3f, 1.3f), 102);
}
