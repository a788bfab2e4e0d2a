#include "engine/core/BitSet.h"
#include <gtest/gtest.h>

namespace engine {

static std::vector<size_t> Walked(const BitSet& bits, size_t end = SIZE_MAX) {
    std::vector<size_t> places;
    bits.Each(end, [&](size_t place) { places.push_back(place); });
    return places;
}

TEST(BitSet, AreWalkedInOrderUpToTheEnd) {
    BitSet bits;
    for (size_t place : {200, 63, 0, 64, 127, 5}) bits.Set(place, true);
    bits.Set(5, false);
    EXPECT_EQ(Walked(bits), (std::vector<size_t>{0, 63, 64, 127, 200}));
    EXPECT_EQ(Walked(bits, 64), (std::vector<size_t>{0, 63}));
    EXPECT_EQ(Walked(bits, 127), (std::vector<size_t>{0, 63, 64}));
    EXPECT_EQ(Walked(bits, 0), std::vector<size_t>{});
}

TEST(BitSet, ChangesOnTheWayCountAtOnceBehindIt) {
    BitSet bits;
    for (size_t place : {1, 2, 63, 70}) bits.Set(place, true);
    std::vector<size_t> places;
    bits.Each(100, [&](size_t place) {
        places.push_back(place);
        if (place == 1)
            bits.Set(0, true), bits.Set(2, false), bits.Set(3, true), bits.Set(90, true), bits.Set(5000, true);
        if (place == 63) bits.Set(63, false), bits.Set(70, false);
    });
    EXPECT_EQ(places, (std::vector<size_t>{1, 3, 63, 90}));
}

TEST(BitSet, FollowTheirListWhenItsGapsClose) {
    std::vector<int> things(130);
    std::vector<int*> list;
    BitSet bits;
    for (size_t i = 0; i < things.size(); ++i) {
        list.push_back(i % 3 ? &things[i] : nullptr);
        bits.Set(i, i % 3 == 1);
    }
    bits.CloseGaps(list, [](int& thing, size_t place) { thing = static_cast<int>(place); });
    EXPECT_EQ(list.size(), 86u);
    for (size_t i = 0; i < list.size(); ++i) {
        EXPECT_EQ(*list[i], static_cast<int>(i));
        EXPECT_EQ(bits.Has(i), (list[i] - things.data()) % 3 == 1);
    }
    EXPECT_EQ(Walked(bits).size(), 43u);
}

}
