#include <gtest/gtest.h>
#include "game/serialization/containers/IntDictionary.h"
#include "game/serialization/containers/NonZero.h"
#include "game/serialization/containers/SimpleList.h"
#include "game/serialization/containers/TypeDictionary.h"

TEST(Containers, Primes) {
    EXPECT_EQ(PrimeHelpers::GetPrime(20), 23);
    EXPECT_EQ(PrimeHelpers::GetPrime(7199369), 7199369);
    int32_t next = PrimeHelpers::GetPrime(7199370);
    EXPECT_GT(next, 7199370);
    for (int32_t divisor = 2; divisor < 3000; ++divisor) EXPECT_NE(next % divisor, 0);
    EXPECT_EQ(PrimeHelpers::ExpandPrime(512), 1103);
    EXPECT_EQ(PrimeHelpers::ExpandPrime(1 << 30), PrimeHelpers::MaxPrimeArrayLength);
}

TEST(Containers, TablesGrowAtThreeQuarters) {
    IntDictionary<int> dictionary(10);
    EXPECT_EQ(dictionary.Capacity(), 23);
    for (int key = 1; key <= 16; ++key) dictionary.Add(key * 23, key);  // all begin at one slot
    EXPECT_EQ(dictionary.Capacity(), 23);
    dictionary.Add(-5, 17);
    EXPECT_EQ(dictionary.Capacity(), 47);
    for (int key = 1; key <= 16; ++key) EXPECT_EQ(*dictionary.Find(key * 23), key);
    EXPECT_EQ(*dictionary.Find(-5), 17);
    EXPECT_FALSE(dictionary.ContainsKey(1));
    int sum = 0, calls = 0;
    dictionary.Foreach([&](int, int value) { sum += value; });
    EXPECT_EQ(sum, 17 * 18 / 2);
    dictionary.Foreach([&](int, int) { return ++calls == 3; });
    EXPECT_EQ(calls, 3);

    NonZeroIntSet set(2);
    EXPECT_TRUE(set.Insert(8));
    EXPECT_EQ(set.Capacity(), 4);
    EXPECT_FALSE(set.Insert(8));
    set.Clear();
    EXPECT_FALSE(set.Contains(8));
    EXPECT_EQ(set.Count(), 0);
}

TEST(Containers, WhoKeepsTheOldValue) {
    IntDictionary<int> dictionary(4);
    EXPECT_TRUE(dictionary.Add(3, 1));
    EXPECT_FALSE(dictionary.Add(3, 2));
    EXPECT_EQ(*dictionary.Find(3), 2);
    EXPECT_FALSE(dictionary.Add(3, 5, false));
    EXPECT_EQ(*dictionary.Find(3), 2);
    EXPECT_THROW(dictionary.Add(0, 1), std::out_of_range);
    EXPECT_FALSE(dictionary.ContainsKey(0));
    EXPECT_THROW(IntDictionary<int>(0), std::out_of_range);

    NonZeroIntMap<int> map(4);
    EXPECT_TRUE(map.Insert(3, 1));
    EXPECT_FALSE(map.Insert(3, 2));
    EXPECT_EQ(*map.Find(3), 1);

    int a, b;
    TypeDictionary<int> types(1);
    types.Add(&a, 1);
    types.Add(&b, 2);
    EXPECT_FALSE(types.Add(&a, 3));
    EXPECT_EQ(*types.Find(&a), 3);
    EXPECT_EQ(types.Count(), 2);
}

TEST(Containers, ListsKeepTheirBuffersInStep) {
    SimpleList<int, std::string> list(2);
    list.Add(1, "a"), list.Add(2, "b");
    list.AddList(list);
    EXPECT_EQ(list.Capacity(), 4u);
    list.RemoveAt(0);
    list.AddArray(std::vector{7});  // exactly full counts as too small
    EXPECT_EQ(list.Capacity(), 8u);
    std::string entries;
    for (uint32_t i = 0; i < list.GetCount(); ++i)
        entries += std::to_string(list.GetAtIndex(i)) + list.GetAtIndex<1>(i);
    EXPECT_EQ(entries, "2b1a2b7");
    EXPECT_THROW(list.RemoveAt(4), std::out_of_range);
    list.Clear();
    EXPECT_EQ(list.GetBuffer<1>()[0], "");
    EXPECT_EQ(list.Capacity(), 8u);
}
