#include "engine/core/Random.h"
#include <gtest/gtest.h>
#include <set>

using namespace engine;

TEST(Random, ReachesEveryNumberOfItsRangeAndNoOther) {
    Random random(7);
    std::set<int> below, between, wide;
    for (int i = 0; i < 10000; ++i) {
        below.insert(random.Below(0, 3));
        between.insert(random.Between(6, 5));
        wide.insert(random.Between(INT32_MIN, INT32_MAX));
        float share = random.Between(2.0f, 1.0f);
        ASSERT_TRUE(share >= 1 && share <= 2);
    }
    EXPECT_EQ(below, (std::set{0, 1, 2}));
    EXPECT_EQ(between, (std::set{5, 6}));
    EXPECT_GT(wide.size(), 9990u);
    EXPECT_TRUE(*wide.begin() < -2'000'000'000 && *wide.rbegin() > 2'000'000'000);
    EXPECT_EQ(random.Below(4, 4), 4);
}

TEST(Random, RepeatsFromItsSeed) {
    Random random(42);  // the numbers of every machine, also in saves of replays
    EXPECT_EQ(random.Below(0, 1'000'000), 741564);
    EXPECT_EQ(random.Below(0, 1'000'000), 159910);
    SeedChance(42);
    EXPECT_EQ(Chance().Below(0, 1'000'000), 741564);
}
