#include "engine/render/Camera.h"
#include <cmath>
#include "engine/core/math/Box.h"
#include "engine/render/Curtain.h"
#include "engine/render/DebugLine.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Camera : public Stage {
protected:
    /// How far up and down a sprite is seen at x 0, in units.
    std::pair<float, float> Seen() {
        Phases::Draw(true);
        std::unique_ptr<Texture> picture(Screen::Capture());
        int low = 0, high = 99;
        while (low < 100 && picture->PixelAt(100, low).r < 0.5f) ++low;
        while (high > low && picture->PixelAt(100, high).r < 0.5f) --high;
        return {(static_cast<float>(low) - 50) / 10, (static_cast<float>(high + 1) - 50) / 10};
    }
};

TEST_F(Camera, PointsOnTheScreen) {
    camera.Place().SetPosition({8.89f, 5, -32000});
    Vec3 corner = camera.ScreenToWorld({0, 0}, 5);
    EXPECT_NEAR(corner.x, 8.89f - 10, 1e-4f);
    EXPECT_NEAR(corner.y, 0, 1e-4f);
    EXPECT_EQ(corner.z, -31995);
    camera.SetViewport({0.25f, 0, 0.5f, 1});  // a room 10 wide, with bars beside it
    EXPECT_EQ(camera.Aspect(), 1);
    EXPECT_NEAR(camera.ScreenToWorld({50, 0}).x, 3.89f, 1e-4f);
    EXPECT_NEAR(camera.ScreenToWorld({0, 0}).x, -1.11f, 1e-4f) << "outside, the line goes on";
    Vec2 back = camera.WorldToScreen(camera.ScreenToWorld({37, 91}));
    EXPECT_NEAR(back.x, 37, 1e-3f);
    EXPECT_NEAR(back.y, 91, 1e-3f);
}

TEST_F(Camera, BarsBesideANarrowViewportAreBlack) {
    camera.background = {0, 0, 1, 1};
    camera.SetViewport({0.12f, 0, 0.76f, 1});
    Phases::Draw(true);
    std::unique_ptr<Texture> picture(Screen::Capture());
    int columns[] = {23, 24, 175, 176};
    float blue[] = {0, 1, 1, 0};
    for (int i = 0; i < 4; ++i) EXPECT_EQ(picture->PixelAt(columns[i], 50).b, blue[i]) << columns[i];
}

TEST_F(Camera, ShowsWhatLiesExactlyOnItsPlanes) {
    for (auto [z, isSeen] : {std::pair{-32000.f, true}, {-32000.01f, false}, {32000.f, true}, {32000.3f, false}}) {
        auto& renderer = Put({1, 1, 1, 1}, {0, 0, z});
        EXPECT_EQ(See({0, 0}).r, isSeen ? 1 : 0) << z;
        DestroyNow(&renderer.Owner());
    }
}

/// The pages of a room that nobody sees yet need not be ready.
TEST_F(Camera, DrawsWhatIsBehindTheCurtainOnlyBesideIt) {
    auto& room = Put({1, 0, 0, 1}, {0, 0, 1}, {20, 10});
    auto& curtain = Put({0, 1, 0, 1}, {0, 0, 0}, {20, 10});
    Put({0, 0, 1, 1}, {5, 0, -1});
    Curtain::picture = &curtain;
    EXPECT_EQ(See({5, 0}).b, 1);
    EXPECT_EQ(See({9, 0}).g, 1);
    EXPECT_FALSE(room.sprite->texture->wasUsed);
    curtain.Place().SetScale({0.5f, 1, 1});  // on a screen that is wider than the curtain
    EXPECT_EQ(See({9, 0}).r, 1);
    curtain.Owner().SetActive(false);
    EXPECT_EQ(See({0, 0}).r, 1);
}

/// Some water appears and drains by moving a tilted sprite through the near plane.
TEST_F(Camera, CutsTiltedSpritesAtTheNearPlane) {
    auto& top = Put({1, 1, 1, 1}, {0, 4, 0}, {2, 20});
    top.sprite->pivot = {1, 20};
    struct {
        float tilt, z, low, high;
    } cases[] = {{5, -32000, 4, 4},
                 {5, -31999.5f, 4 - 5.74f * 0.9962f, 4},
                 {-5, -32000, -5, 4},
                 {-5, -32000.5f, -5, 4 - 5.74f * 0.9962f}};
    for (auto& c : cases) {
        top.Place().SetAngles({c.tilt, 0, 0});
        top.Place().SetPosition({0, 4, c.z});
        auto [low, high] = Seen();
        if (c.low == c.high) {
            EXPECT_GE(low, high) << "nothing is seen";
        } else {
            EXPECT_NEAR(low, c.low, 0.11f) << c.tilt << " at " << c.z;
            EXPECT_NEAR(high, c.high, 0.11f) << c.tilt << " at " << c.z;
        }
    }
}

TEST_F(Camera, DrawsIntoATargetWhenAsked) {
    auto* target = RenderTarget::Create(40, 20);
    camera.SetEnabled(false);
    camera.SetTarget(target);
    camera.background = {0, 0, 0, 0};
    auto& renderer = Put({0, 1, 0, 1}, {0, 0}, {4, 4});
    camera.Render();
    renderer.color = {1, 0, 0, 1};  // the target keeps what was drawn before
    std::unique_ptr<Texture> picture(target->Read());
    ExpectNear(picture->PixelAt(20, 10), {0, 1, 0, 1});
    ExpectNear(picture->PixelAt(0, 0), {0, 0, 0, 0});
    renderer.sprite = Block({0, 0, 1, 1}, {4, 4});
    renderer.color = {1, 1, 1, 1};
    camera.Render();
    picture.reset(target->Read());
    ExpectNear(picture->PixelAt(20, 10), {0, 0, 1, 1});
    EXPECT_FALSE(renderer.IsVisible()) << "a disabled camera shows nothing by itself";
    camera.SetEnabled(true);
    EXPECT_TRUE(renderer.IsVisible());
    renderer.Place().SetPosition({11.9f, 0, 0});
    EXPECT_TRUE(renderer.IsVisible());
    renderer.Place().SetPosition({12.1f, 0, 0});
    EXPECT_FALSE(renderer.IsVisible());
}

/// Before a long job the game shows one more picture, whatever the frame is doing.
TEST_F(Camera, ShowsAPictureAtOnceWhenAsked) {
    auto& renderer = Put({0, 1, 0, 1}, {0, 0}, {4, 4});
    camera.SetEnabled(false);
    Phases::Draw(true);
    renderer.color = {1, 0.5f, 1, 1};
    camera.Render();
    std::unique_ptr<Texture> picture(Screen::Capture());
    ExpectNear(picture->PixelAt(100, 50), {0, 0.5f, 0, 1});
}

TEST_F(Camera, DebugLinesLastOnePicture) {
    Put({0, 1, 0, 1}, {0, 0}, {20, 10}).sortingOrder = 1000;
    auto countRed = [] {
        Phases::Draw(true);
        std::unique_ptr<Texture> picture(Screen::Capture());
        int count = 0;
        for (int x = 0; x < 200; ++x)
            for (int y = 0; y < 100; ++y) count += picture->PixelAt(x, y).r == 1;
        return count;
    };
    DebugLine({-5, -2}, {5, 2}, {1, 0, 0, 1});  // thinner than a pixel on this small screen
    EXPECT_GT(countRed(), 10);
    EXPECT_EQ(countRed(), 0);
}

TEST_F(Camera, DeeperOnesCoverTheirElders) {
    Put({1, 0, 0, 1}, {0, 0}).Owner().SetLayer(1);
    auto& over = SceneObject::Create("Over").Add<engine::Camera>();
    over.depth = 1;
    over.clears = false;
    over.cullingMask = LayerMask::Of(1);
    camera.cullingMask = ~LayerMask::Of(1);
    Put({0, 0, 1, 1}, {1, 0}).sortingOrder = 100;
    ExpectNear(See({0.5f, 0}), {1, 0, 0, 1});
    ExpectNear(See({1.5f, 0}), {0, 0, 1, 1});
}

}
