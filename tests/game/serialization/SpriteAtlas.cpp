#include <gtest/gtest.h>
#include "engine/device/Bytes.h"
#include "game/serialization/assets/AtlassBuilder.h"
#include "tests/engine/render/Stage.h"

using namespace engine;

class SpriteAtlas : public engine::tests::Stage {};

using Rectangles = std::vector<PixelRect>;

TEST_F(SpriteAtlas, PlacesOnAPage) {
    GuillotinePacker packer(1024, 1024);
    EXPECT_EQ(packer.Insert(104, 54), (PixelRect{0, 0, 104, 54}));
    EXPECT_EQ(packer.FreeRectangles, (Rectangles{{0, 54, 1024, 970}, {104, 0, 920, 54}}));
    EXPECT_EQ(packer.Insert(104, 54), (PixelRect{104, 0, 104, 54}));
    EXPECT_EQ(packer.FreeRectangles, (Rectangles{{0, 54, 1024, 970}, {208, 0, 816, 54}}));
    EXPECT_FALSE(packer.Insert(1025, 1));
    EXPECT_EQ(packer.Insert(1024, 970), (PixelRect{0, 54, 1024, 970}));

    GuillotinePacker other(1024, 1024);
    other.Insert(1024, 100);
    EXPECT_EQ(other.Insert(500, 924), (PixelRect{0, 100, 500, 924}));
    EXPECT_EQ(other.FreeRectangles, (Rectangles{{500, 100, 524, 924}}));
}

TEST_F(SpriteAtlas, EachRuleChoosesItsOwnPlace) {
    using enum GuillotinePacker::FreeRectChoiceHeuristic;
    const Rectangles free{{0, 0, 13, 20}, {1, 0, 10, 90}, {2, 0, 17, 17},
                          {3, 0, 70, 80}, {4, 0, 71, 71}, {5, 0, 12, 200}};
    for (auto [rule, x] : {std::pair{RectBestAreaFit, 0},
                           {RectBestShortSideFit, 1},
                           {RectBestLongSideFit, 2},
                           {RectWorstAreaFit, 3},
                           {RectWorstShortSideFit, 4},
                           {RectWorstLongSideFit, 5}}) {
        GuillotinePacker packer(0, 0);
        packer.FreeRectangles = free;
        EXPECT_EQ(packer.Insert(10, 10, rule)->x, x);
        packer.FreeRectangles.push_back({9, 0, 10, 10});
        EXPECT_EQ(packer.Insert(10, 10, rule)->x, 9) << "an exact fit beats every rule";
    }

    using enum GuillotinePacker::GuillotineSplitHeuristic;
    for (auto [rule, upperWidth] : {std::pair{SplitShorterLeftoverAxis, 100},
                                    {SplitLongerLeftoverAxis, 80},
                                    {SplitMinimizeArea, 100},
                                    {SplitMaximizeArea, 80},
                                    {SplitShorterAxis, 80},
                                    {SplitLongerAxis, 100}}) {
        GuillotinePacker packer(100, 50);
        packer.Insert(80, 10, RectBestAreaFit, rule);
        EXPECT_EQ(packer.FreeRectangles.at(0).width, upperWidth) << rule;
    }
}

TEST_F(SpriteAtlas, HoldsWhatWasCutOut) {
    engine::Bytes pixels;  // 40 × 20, each with its own colour
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 40; ++x)
            for (int channel : {6 * x, 12 * y, 0, 255}) pixels.push_back(static_cast<std::byte>(channel));
    Texture* sheet = Texture::Create("Sheet", 40, 20, PixelFormat::Bytes, false, pixels);
    AtlassBuilder builder(32, 32);
    EXPECT_FALSE(builder.CreateSprite(*sheet, {0, 0, 29, 4}, "too wide", {}, 100, {}));
    EXPECT_FALSE(builder.CreateSprite(*sheet, {35, 0, 8, 4}, "outside", {}, 100, {}));
    Ref<Sprite> first = builder.CreateSprite(*sheet, {10, 5, 8, 4}, "a", {}, 10, {});
    Ref<Sprite> full = builder.CreateSprite(*sheet, {0, 0, 28, 20}, "b", {}, 10, {});
    Ref<Sprite> next = builder.CreateSprite(*sheet, {0, 0, 28, 20}, "c", {}, 10, {});
    EXPECT_EQ(first->rectangle, (Rect{2, 2, 8, 4}));
    EXPECT_EQ(full->texture.Get(), first->texture.Get());
    EXPECT_NE(next->texture.Get(), first->texture.Get());
    builder.Complete();
    RuntimeAtlass page(32, 32);
    page.Apply();
    EXPECT_FALSE(page.TryAddToAtlass(*sheet, {0, 0, 4, 4}, "too late", {}, 10, {}));

    SceneObject::Create("Picture").Add<SpriteRenderer>().sprite = first;  // a pixel for each of its own
    ExpectNear(See({0.05f, 0.05f}), {60 / 255.f, 60 / 255.f, 0, 1});
    ExpectNear(See({0.75f, 0.35f}), {102 / 255.f, 96 / 255.f, 0, 1});
    ExpectNear(See({0.85f, 0.35f}), See({5, 3}));
}
