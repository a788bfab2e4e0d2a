#include "engine/core/Marks.h"
#include <gtest/gtest.h>

namespace engine {

static std::vector<size_t> Walked(const Marks& marks, size_t end = SIZE_MAX) {
    std::vector<size_t> places;
    marks.Each(end, [&](size_t place) { places.push_back(place); });
    return places;
}

TEST(Marks, AreWalkedInOrderUpToTheEnd) {
    Marks marks;
    for (size_t place : {200, 63, 0, 64, 127, 5}) marks.Set(place, true);
    marks.Set(5, false);
    EXPECT_EQ(Walked(marks), (std::vector<size_t>{0, 63, 64, 127, 200}));
    EXPECT_EQ(Walked(marks, 64), (std::vector<size_t>{0, 63}));
    EXPECT_EQ(Walked(marks, 127), (std::vector<size_t>{0, 63, 64}));
    EXPECT_EQ(Walked(marks, 0), std::vector<size_t>{});
}

TEST(Marks, ChangesOnTheWayCountAtOnceBehindIt) {
    Marks marks;
    for (size_t place : {1, 2, 63, 70}) marks.Set(place, true);
    std::vector<size_t> places;
    marks.Each(100, [&](size_t place) {
        places.push_back(place);
        if (place == 1)
            marks.Set(0, true), marks.Set(2, false), marks.Set(3, true), marks.Set(90, true), marks.Set(5000, true);
        if (place == 63) marks.Set(63, false), marks.Set(70, false);
    });
    EXPECT_EQ(places, (std::vector<size_t>{1, 3, 63, 90}));
}

TEST(Marks, FollowTheirListWhenItsGapsClose) {
    std::vector<int> things(130);
    std::vector<int*> list;
    Marks marks;
    for (size_t i = 0; i < things.size(); ++i) {
        list.push_back(i % 3 ? &things[i] : nullptr);
        marks.Set(i, i % 3 == 1);
    }
    marks.CloseGaps(list, [](int& thing, size_t place) { thing = static_cast<int>(place); });
    EXPECT_EQ(list.size(), 86u);
    for (size_t i = 0; i < list.size(); ++i) {
        EXPECT_EQ(*list[i], static_cast<int>(i));
        EXPECT_EQ(marks.Has(i), (list[i] - things.data()) % 3 == 1);
    }
    EXPECT_EQ(Walked(marks).size(), 43u);
}

}
