#include "engine/render/MeasureSprites.h"
#include "engine/core/math/Box.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class MeasureSprites : public Stage {
protected:
    static void ExpectSize(const Box& box, float width, float height) {
        EXPECT_NEAR(box.Size().x, width, 1e-4f);
        EXPECT_NEAR(box.Size().y, height, 1e-4f);
    }
};

TEST_F(MeasureSprites, AsShownAndAtUnitScale) {
    SceneObject& parent = SceneObject::Create("Parent");
    parent.Place().SetScale({3, 3, 3});
    auto& root = Put({1, 1, 1, 1}, {4, 0, 0}, {100, 50}, &parent);
    root.sprite->pixelsPerUnit = 100;
    root.Place().SetScale({2, 2, 1});
    Box box;
    ASSERT_TRUE(engine::MeasureSprites(root.Owner(), {}, MeasureScale::AsShown, box));
    ExpectSize(box, 6, 3);
    ASSERT_TRUE(engine::MeasureSprites(root.Owner(), {}, MeasureScale::UnitScale, box));
    ExpectSize(box, 1, 0.5f);
    EXPECT_NEAR(box.center.x, 12, 1e-4f) << "it stays at its place in the world";

    auto& child = Put({1, 1, 1, 1}, {1, 0, 0}, {1, 1}, &root.Owner());
    child.sprite->pivot = {-1, 0.5f};  // its own place lies outside the picture and counts
    child.flipX = true;
    ASSERT_TRUE(engine::MeasureSprites(
        root.Owner(), [&](auto& renderer) { return &renderer == &child; }, MeasureScale::UnitScale, box));
    ExpectSize(box, 2, 1);
    child.Owner().SetActive(false);
    EXPECT_FALSE(engine::MeasureSprites(
        root.Owner(), [&](auto& renderer) { return &renderer == &child; }, MeasureScale::AsShown, box));
}

TEST_F(MeasureSprites, BoundsAreRightAtOnceAndWhileHidden) {
    auto& renderer = Put({1, 1, 1, 1}, {1, 2, 3}, {4, 2});
    renderer.Place().SetAngles({0, 0, 90});
    renderer.SetEnabled(false);
    ExpectSize(renderer.WorldBounds(), 2, 4);
    renderer.Owner().SetActive(false);
    renderer.sprite = nullptr;
    EXPECT_EQ(renderer.WorldBounds(), (Box{{1, 2, 3}, {}}));
}

}
