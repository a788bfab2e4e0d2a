#include "engine/render/Liquid.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Liquid : public Stage {};

TEST_F(Liquid, SurfaceIsLevelHoweverTheCupIsHeld) {
    auto& hand = SceneObject::Create("Hand");
    auto& renderer = Put({1, 0, 0, 1}, {0, 0}, {4, 4}, &hand);
    for (float mirrored : {1.f, -1.f})
        for (float degrees : {0.f, 30.f, 90.f, 200.f}) {
            hand.Place().SetScale({mirrored, 1, 1});
            renderer.Place().SetAngles({0, 0, degrees});
            renderer.liquid = {0.5f, 0};
            for (float x : {-1.5f, 0.f, 1.5f}) {
                EXPECT_EQ(See({x, -0.1f}).r, 1) << degrees << " at " << x;
                EXPECT_EQ(See({x, 0.1f}).r, 0) << degrees << " at " << x;
            }
        }
}

/// They share one draw call, and their memory with other sprites of the picture before.
TEST_F(Liquid, LeavesItsNeighboursWhole) {
    Sprite* shared = Block({1, 0, 0, 1}, {2, 2});
    SpriteRenderer* cups[3];
    for (int i = 0; i < 3; ++i) (cups[i] = &Put({1, 1, 1, 1}, {static_cast<float>(i) * 4 - 4, 0}))->sprite = shared;
    for (int filled = 0; filled < 3; ++filled) {
        for (int i = 0; i < 3; ++i)
            cups[i]->liquid = i == filled ? std::optional(engine::Liquid{0.3f, 0}) : std::nullopt;
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(See({static_cast<float>(i) * 4 - 4, 0.5f}).r, i != filled) << i << " beside " << filled;
    }
}

TEST_F(Liquid, LevelAndRoundness) {
    auto& renderer = Put({0.8f, 0, 0, 1}, {0, 0}, {8, 4});
    struct {
        engine::Liquid liquid;
        Vec2 place;
        float seen;
    } cases[] = {{{1.1f, 0}, {3.9f, 1.9f}, 0.8f}, {{0, 0}, {0, -1.9f}, 0},       {{0.5f, 0}, {0, 0.1f}, 0},
                 {{0.5f, 15}, {0, 0.55f}, 0.85f},  // the back half of the surface, a quarter lighter
                 {{0.5f, 15}, {0, 0.7f}, 0},      {{0.5f, 15}, {3.9f, 0.1f}, 0}, {{0.5f, 15}, {0, -0.5f}, 0.85f},
                 {{0.5f, 15}, {0, -0.7f}, 0.8f},  {{0.5f, -15}, {0, 0.1f}, 0},   {{0.5f, -15}, {0, -0.1f}, 0.85f}};
    for (auto& c : cases) {
        renderer.liquid = c.liquid;
        EXPECT_NEAR(See(c.place).r, c.seen, 0.006f)
            << c.liquid.level << " " << c.liquid.roundness << " at " << c.place.x << " " << c.place.y;
    }
}

}
