#include "engine/audio/Vorbis.h"
#include <algorithm>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

using namespace engine;

namespace {
Bytes HalfSecond() {
    std::ifstream file("tests/engine/audio/sounds/half-second.ogg", std::ios::binary);
    const std::vector<char> chars(std::istreambuf_iterator<char>(file), {});
    Bytes bytes(chars.size());
    std::transform(chars.begin(), chars.end(), bytes.begin(), [](char c) { return static_cast<std::byte>(c); });
    return bytes;
}
}

TEST(Vorbis, DecodesWhole) {
    const Bytes file = HalfSecond();
    const Vorbis::Head head = Vorbis::ReadHead(file);
    EXPECT_EQ(head.channels, 1);
    EXPECT_EQ(head.frequency, 44100);
    EXPECT_EQ(head.samples, 22050);
    EXPECT_TRUE(Vorbis::IsWhole(file));
    const auto values = Vorbis::Decode(file);
    ASSERT_EQ(values.size(), 22050u);
    EXPECT_GT(*std::max_element(values.end() - 2000, values.end()), 1000);  // a tone to its end
}

TEST(Vorbis, NoDamageDoesHarm) {
    const Bytes whole = HalfSecond();
    for (size_t size = 0; size < whole.size(); size += 97) {
        const Bytes part(whole.begin(), whole.begin() + static_cast<ptrdiff_t>(size));
        EXPECT_FALSE(Vorbis::IsWhole(part)) << size;
        const Vorbis::Head head = Vorbis::ReadHead(part);
        EXPECT_EQ(Vorbis::Decode(part).size(), static_cast<size_t>(head.samples * head.channels)) << size;
    }
    for (size_t place = 0; place < whole.size(); place += 31) {
        Bytes wrong = whole;
        wrong[place] ^= std::byte{0x5a};
        Vorbis::Decode(wrong);
    }
    EXPECT_EQ(Vorbis::ReadHead(Bytes(500)).channels, 0);
}
