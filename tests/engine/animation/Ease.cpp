#include "engine/animation/Ease.h"
#include <gtest/gtest.h>
#include <limits>
#include "engine/animation/AnimationCurve.h"

using namespace engine;

TEST(Ease, Values) {
    struct Case {
        Ease ease;
        float u, expected;
    };
    for (const Case& c : {Case{Ease::OutExpo, 0.5f, 0.96875f},
                          {Ease::InBack, 0.5f, -0.0877f},
                          {Ease::OutBack, 0.5f, 1.0877f},
                          {Ease::OutElastic, 0.5f, 1.01563f},
                          {Ease::InOutBack, 0.25f, -0.09968f},
                          {Ease::InOutElastic, 0.25f, 0.01197f},
                          {Ease::OutBounce, 0.25f, 0.47266f},
                          {Ease::InOutSine, 0.25f, 0.14645f},
                          {Ease::InSine, 0.5f, 0.29289f},
                          {Ease::InExpo, 0.5f, 0.03125f}})
        EXPECT_NEAR(Eased(c.ease, c.u), c.expected, 1e-5f) << static_cast<int>(c.ease);
}

TEST(Ease, AllRunFromStartToEnd) {
    for (int i = 0; i <= static_cast<int>(Ease::OutBounce); ++i) {
        EXPECT_NEAR(Eased(static_cast<Ease>(i), 0), 0, 1e-3f) << i;
        EXPECT_NEAR(Eased(static_cast<Ease>(i), 1), 1, 1e-3f) << i;
    }
}

TEST(Ease, Curve) {
    constexpr float step = std::numeric_limits<float>::infinity();
    const AnimationCurve curve{{{0, 0}, {1, 1, 0, step}, {2, 5, 0, 3}, {4, 7, 3, 0}}};
    struct Case {
        float time, expected;
    };
    for (const Case& c :
         {Case{-1, 0}, {0, 0}, {0.5f, 0.5f}, {0.25f, 0.15625f}, {1, 1}, {1.99f, 1}, {2, 5}, {3, 6}, {9, 7}})
        EXPECT_FLOAT_EQ(curve.At(c.time), c.expected) << c.time;
    EXPECT_EQ(AnimationCurve().At(3), 0);
}
