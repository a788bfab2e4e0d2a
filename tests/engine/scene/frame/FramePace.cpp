#include "engine/scene/frame/FramePace.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(FramePace, CountsEachPictureOfADisplayAsOneFrame) {
    FramePace pace;
    for (int i = 0; i < 10000; ++i) ASSERT_EQ(pace.Take(i % 2 ? 0.0150 : 0.0182), 1);
}

TEST(FramePace, RunsSixtyFramesASecondOnOtherDisplays) {
    for (int pictures : {25, 50, 75, 90, 120, 144, 1000}) {
        FramePace pace;
        int frames = 0;
        for (int i = 0; i < pictures * 10; ++i) frames += pace.Take(1.0 / pictures);
        EXPECT_NEAR(frames, 600, 1) << pictures;
    }
}

TEST(FramePace, DropsWhatALateMachineOwes) {
    FramePace pace;
    EXPECT_EQ(pace.Take(0.5), 3);
    EXPECT_EQ(pace.Take(0.0167), 1);
}
