#include <algorithm>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/render/Texture.h"
#include "game/runtime/utilities/KMeansPredominantColor.h"
#include "game/runtime/utilities/Logger.h"
#include "game/runtime/utilities/NumberRange.h"
#include "game/runtime/utilities/Randomizer.h"

TEST(Utilities, MainColoursOfAPicture) {
    // Blue at the left, twice as much red beside it, and green that is too faint to count.
    std::vector<Color32> pixels;
    for (int i = 0; i < 12 * 6; ++i) {
        const int x = i % 12;
        pixels.push_back(i / 12 == 5 ? Color32{0, 100, 0, 100}
                         : x < 4     ? Color32{0, 0, 255, 255}
                                     : Color32{255, 0, 0, 255});
    }
    auto* picture = Texture::Create("", 12, 6, PixelFormat::Bytes, false, std::as_bytes(std::span(pixels)));
    using KMeansPredominantColor::Compute;
    EXPECT_EQ(Compute(*picture, 2), (std::vector<Color>{{0, 0, 1}, {1, 0, 0}}));
    const Color all = Compute(*picture, 1).at(0);
    EXPECT_NEAR(all.r, 2 / 3.f, 1e-5f);
    EXPECT_NEAR(all.b, 1 / 3.f, 1e-5f);
    EXPECT_EQ(all.g, 0);
    EXPECT_EQ(all.a, 1);
    EXPECT_THROW(Compute(*picture, 61), std::invalid_argument) << "more than there are pixels";

    const KMeansPredominantColor::ProcessData here{0, 0, {1, 0, 0}}, there{3, 4, {1, 0.5f, 0}};
    EXPECT_EQ(here.Distance(there), 2.5);
    EXPECT_EQ(KMeansPredominantColor::MinIndex({3, 1, 2, 1}), 1u);
    DestroyNow(picture);
}

TEST(Utilities, EachNumberOnce) {
    for (auto [min, max] : {std::pair{1, 8}, {8, 1}, {-1, 1}, {5, 5}}) {
        Randomizer randomizer(min, max);
        for (int round = 0; round < 2; ++round, randomizer.reset()) {
            std::vector<int> drawn;
            while (randomizer.nrLeft() > 0) drawn.push_back(randomizer.getRandom());
            EXPECT_THROW(randomizer.getRandom(), std::runtime_error);
            std::ranges::sort(drawn);
            if (min != max) EXPECT_EQ(drawn, NumberRange(min, max).getArray());
            else EXPECT_EQ(drawn, std::vector{min});
        }
    }
}

struct LampBelowStairs {
    std::string SayWhere(int) const { return Logger::StatusLog(), ""; }
};

TEST(Utilities, StatusNamesTheCaller) {
    static std::vector<std::string> lines;
    auto listen = +[](const LogLine& line) { lines.push_back(line.text); };
    Log::OnLine.Add(listen);
    LampBelowStairs().SayWhere(1);
    Logger::DevLog("kept");
    Logger::DevLog("for this frame only", true);
    Log::OnLine.Remove(listen);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].substr(0, lines[0].rfind(':')), "Status == Type:LampBelowStairs Method:SayWhere Line");
    EXPECT_EQ(lines[1], "kept");
}
