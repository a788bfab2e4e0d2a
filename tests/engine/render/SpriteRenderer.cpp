#include "engine/render/SpriteRenderer.h"
#include <algorithm>
#include <vector>
#include "engine/render/SpriteMask.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class SpriteRenderer : public Stage {};

TEST_F(SpriteRenderer, TintsAreCutAtFullBrightness) {
    struct {
        Color texel, tint, seen;
    } cases[] = {
        {{0.5f, 0.5f, 0.5f, 1}, {255, 0, 255, 255}, {0.5f, 0, 0.5f, 1}},
        {{0.5f, 0.5f, 0.5f, 1}, {1.7f, 1.7f, 1.7f, 1}, {0.85f, 0.85f, 0.85f, 1}},
        {{1, 1, 1, 0.5f}, {1.7f, 1.7f, 1.7f, 1}, {0.5f, 0.5f, 0.5f, 1}},  // no glowing edge
        {{1, 1, 1, 1}, {1, 1, 1, 1.3f}, {1, 1, 1, 1}},
        {{1, 1, 1, 1}, {1, 1, 1, -0.2f}, {0, 0, 0, 1}},
        {{1, 1, 1, 1}, {1, -1, NAN, 0.5f}, {0.5f, 0, 0, 1}},
    };
    for (auto& [texel, tint, seen] : cases) {
        auto& renderer = Put(texel, {0, 0});
        renderer.color = tint;
        ExpectNear(See({0, 0}), seen);
        DestroyNow(&renderer.Owner());
    }
}

/// As a look at the screen would tell, of a picture in the shape of an L.
TEST_F(SpriteRenderer, KnowsWhatHidesTheThingsBehind) {
    std::vector<std::byte> pixels(16 * 16 * 4);
    Sprite* shape = Sprite::Create(nullptr, {0, 0, 16, 16}, {4, 0}, 4);
    for (int row = 0; row < 16; ++row) {
        shape->opaqueParts[row] = row < 4 ? 0xffff : 0x000f;
        for (int column = 0; column < 16; ++column)
            if (row < 4 || column < 4)
                std::fill_n(&pixels[static_cast<size_t>(row * 16 + column) * 4], 4, std::byte{255});
    }
    shape->texture = Texture::Create("Shape", 16, 16, PixelFormat::Bytes, false, pixels);
    SceneObject& hand = SceneObject::Create("Hand");
    auto& renderer = Put({}, {1, -1}, {1, 1}, &hand);
    renderer.sprite = shape;
    auto expectAsSeen = [&](const char* what) {
        int seen = 0;
        for (float x = -5.75f; x < 6; x += 0.7f)
            for (float y = -4.55f; y < 5; y += 0.7f) {
                const bool isSeen = See({x, y}).r > 0.7f;
                EXPECT_EQ(renderer.IsOpaqueAt({x, y}), isSeen) << what << " at " << x << " " << y;
                seen += isSeen;
            }
        return seen;
    };
    EXPECT_GT(expectAsSeen("plain"), 5);
    renderer.flipX = true;
    EXPECT_GT(expectAsSeen("flipped"), 5);
    hand.Place().SetScale({-1.3f, 0.8f, 1});
    renderer.Place().SetAngles({0, 0, 60});
    EXPECT_GT(expectAsSeen("mirrored, stretched and turned"), 5);
    renderer.liquid = {0.5f, 0};
    EXPECT_GT(expectAsSeen("half full"), 3);
    renderer.liquid.reset();
    auto& mask = SceneObject::Create("Mask").Add<engine::SpriteMask>();
    mask.sprite = Block({1, 1, 1, 1}, {3, 9});
    renderer.maskInteraction = MaskInteraction::VisibleInside;
    EXPECT_GT(expectAsSeen("masked"), 3);
    renderer.maskInteraction = MaskInteraction::VisibleOutside;
    EXPECT_GT(expectAsSeen("cut out"), 2);
    renderer.color.a = 0.4f;
    EXPECT_EQ(expectAsSeen("faint"), 0);
}

}
