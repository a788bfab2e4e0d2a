#include "engine/ui/Canvas.h"
#include "engine/core/math/Box.h"
#include "engine/core/math/Rect.h"
#include "engine/ui/Button.h"
#include "engine/ui/ClipArea.h"
#include "engine/ui/Opacity.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/AspectFitter.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class Canvas : public Stage {
protected:
    engine::Canvas& canvas = SceneObject::Create("Canvas").Add<engine::Canvas>();

    /// One that covers the whole canvas or a square of it.
    static engine::TexturePicture& Cover(SceneObject& parent, const Color& color, Vec2 size = {}) {
        auto& picture = SceneObject::Create("Cover", &parent).Add<engine::TexturePicture>();
        picture.texture = Texture::Create({1, 1, 1, 1});
        picture.color = color;
        auto& rectangle = *picture.Owner().Get<engine::UIRectangle>();
        if (size == Vec2{}) rectangle.SetAnchorMin({0, 0}), rectangle.SetAnchorMax({1, 1});
        rectangle.SetSizeDelta(size);
        return picture;
    }
    static constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1}, Black{0, 0, 0};
};

TEST_F(Canvas, RidesOnItsCamera) {
    camera.Place().SetPosition({8.89f, 5, -32000});
    auto& element = SceneObject::Create("Element", &canvas.Owner()).Add<engine::UIRectangle>();
    element.SetAnchoredPosition({0, 540});
    EXPECT_NEAR(element.Place().WorldPosition().y, 10, 1e-5f);
    EXPECT_EQ(element.Place().WorldPosition().z, 0);
    EXPECT_FLOAT_EQ(canvas.WorldPerUnit(), 10 / 1080.f);
    EXPECT_FLOAT_EQ(canvas.ScaleFactor(), 100 / 1080.f);
    EXPECT_EQ(canvas.Owner().Get<engine::UIRectangle>()->OwnRect().Size(), Vec2(2160, 1080));

    Cover(canvas.Owner(), Red);
    camera.Place().SetPosition({-999, 5, -32000});  // and draws in the same call
    ExpectNear(See({-9.9f, -4.9f}), Red);
    ExpectNear(See({9.9f, 4.9f}), Red);
    camera.SetOrthographicSize(8);
    EXPECT_FLOAT_EQ(element.Place().WorldPosition().y, 13);
    ExpectNear(See({9.9f, 4.9f}), Red);

    DestroyNow(&camera.Owner());  // stays where it was
    EXPECT_EQ(canvas.Owner().Get<engine::UIRectangle>()->OwnRect().Size(), Vec2(2160, 1080));
    Phases::RouteTouches();
    EXPECT_EQ(canvas.Place().WorldPosition(), Vec3(-999, 5, 0));
}

TEST_F(Canvas, AnotherCameraLeavesItOut) {
    auto& second = SceneObject::Create("Second").Add<Camera>();
    second.Place().SetPosition({0, 0, -32000});
    second.farClip = 64000;
    second.SetViewport({0, 0, 0.5f, 1});
    second.depth = 1;
    second.background = Blue;
    Cover(canvas.Owner(), Red);
    ExpectNear(See({-5, 0}), Blue);
    ExpectNear(See({5, 0}), Red);
    canvas.camera = &second;
    Phases::RouteTouches();
    ExpectNear(See({-5, 0}), Red);
    ExpectNear(See({5, 0}), Black);
    // A square is narrower than any tablet: there is as much room from side to side as on one.
    EXPECT_EQ(canvas.Owner().Get<engine::UIRectangle>()->OwnRect().Size(), Vec2(1440, 1440));
    canvas.narrowest = 0;
    Phases::RouteTouches();
    EXPECT_EQ(canvas.Owner().Get<engine::UIRectangle>()->OwnRect().Size(), Vec2(1080, 1080));
}

TEST_F(Canvas, SortsAmongSpritesAsOne) {
    Put(Green, {0, 0, -5}).sortingLayer = 1;
    SceneObject& element = Cover(canvas.Owner(), Red, {200, 200}).Owner();
    Cover(element, Blue, {100, 100});
    ExpectNear(See({0, 0}), Blue);  // children in front of parents, all in front of the room
    ExpectNear(See({0.7f, 0}), Red);
    Cover(canvas.Owner(), Green, {100, 100});  // later siblings too, whatever their z
    canvas.Place().Children().back()->SetPosition({0, 0, 100});
    ExpectNear(See({0, 0}), Green);
    SpriteRenderer& held = Put(Red, {0, 0, 0});
    held.sortingLayer = 2, held.sortingOrder = 32001;
    ExpectNear(See({0, 0}), Red);
}

TEST_F(Canvas, ScreenPlaceNeedsNoCamera) {
    canvas.place = CanvasPlace::Screen;
    canvas.Owner().Place().SetPosition({50, 50, 0});
    Cover(canvas.Owner(), Red, {540, 540});
    Phases::RouteTouches();
    EXPECT_EQ(canvas.Place().WorldPosition(), Vec3(100, 50, 0));  // a world unit is a pixel
    EXPECT_FLOAT_EQ(canvas.ScaleFactor(), 100 / 1080.f);
    EXPECT_FLOAT_EQ(canvas.WorldPerUnit(), 100 / 1080.f);
    Put(Green, {0, 0, 0}, {20, 10}).sortingLayer = 5;
    ExpectNear(See({0, 0}), Red);
    ExpectNear(See({5, 0}), Green);
    DestroyNow(&camera.Owner());
    ExpectNear(See({0, 0}), Red);
    ExpectNear(See({5, 0}), Black);
}

TEST_F(Canvas, RoomPlaceStandsInTheRoom) {
    canvas.place = CanvasPlace::Room;
    Phases::RouteTouches();
    canvas.Place().SetPosition({3, 2, 0});
    Cover(canvas.Owner(), Red, {2, 2});
    canvas.Place().SetScale({1, 1, 1});
    Phases::RouteTouches();
    ExpectNear(See({3.9f, 2.9f}), Red);
    ExpectNear(See({4.1f, 2.9f}), Black);
    camera.Place().SetPosition({1, 0, -32000});
    ExpectNear(See({1.1f, 2.9f}), Red);
}

TEST_F(Canvas, OneOnAnotherHasItsOwnOrder) {
    SceneObject& child = SceneObject::Create("Inner", &canvas.Owner());
    auto& inner = child.Add<engine::Canvas>();
    Cover(child, Red, {50, 50});
    Cover(canvas.Owner(), Green, {100, 100});
    EXPECT_EQ(engine::Canvas::Root(child), &canvas);
    EXPECT_EQ(child.Get<engine::UIRectangle>()->OwnRect().Size(), Vec2(100, 100));  // not the screen's
    EXPECT_EQ(inner.ScaleFactor(), canvas.ScaleFactor());
    ExpectNear(See({0, 0}), Red);
    inner.sortingOrder = -1;
    ExpectNear(See({0, 0}), Green);
}

TEST_F(Canvas, ClipAreasAndOpacityWorkOnAllBelow) {
    SceneObject& window = SceneObject::Create("Window", &canvas.Owner());
    window.Add<engine::ClipArea>();
    window.Get<engine::UIRectangle>()->SetSizeDelta({432, 432});  // 4 units each way
    auto& picture = Cover(window, Red, {1000, 216});
    ExpectNear(See({1.9f, 0}), Red);
    ExpectNear(See({2.1f, 0}), Black);
    EXPECT_NEAR(picture.WorldBounds().extents.x, 2, 1e-4f);
    SceneObject& inner = SceneObject::Create("Inner", &window);
    inner.Add<engine::ClipArea>();
    inner.Place().SetPosition({216, 0, 0});
    inner.Get<engine::UIRectangle>()->SetSizeDelta({216, 432});  // only its left half is in the window
    picture.Place().SetParent(&inner.Place());
    picture.Place().SetAngles({0, 0, 45});
    ExpectNear(See({0.9f, 0}), Black);
    ExpectNear(See({1.1f, 1.1f}), Red);
    ExpectNear(See({2.1f, 1.1f}), Black);
    window.Add<engine::Opacity>().alpha = 0.5f;
    inner.Add<engine::Opacity>().alpha = 0.5f;
    ExpectNear(See({1.1f, 1.1f}), {0.25f, 0, 0});
}

TEST_F(Canvas, AspectFollowsTheWidth) {
    SceneObject& picture = SceneObject::Create("Picture", &canvas.Owner());
    auto& rectangle = picture.Add<engine::UIRectangle>();
    picture.Add<engine::AspectFitter>().SetRatio(2);
    EXPECT_EQ(rectangle.OwnRect().Size(), Vec2(100, 50));
    rectangle.SetSize(Axis::X, 300);
    EXPECT_EQ(rectangle.OwnRect().Size(), Vec2(300, 150));
}

TEST_F(Canvas, GraphicsFillTheirRectangles) {
    auto& picture = SceneObject::Create("Picture", &canvas.Owner()).Add<engine::Picture>();
    auto& rectangle = *picture.Owner().Get<engine::UIRectangle>();
    picture.sprite = Block(Red, {20, 10});
    picture.SetNativeSize();
    EXPECT_EQ(rectangle.OwnRect().Size(), Vec2(20, 10));
    rectangle.SetSizeDelta({432, 432});  // 4 units each way
    ExpectNear(See({1.9f, 1.9f}), Red);
    picture.keepAspect = true;
    ExpectNear(See({1.9f, 1.1f}), Black);
    ExpectNear(See({1.9f, 0.8f}), Red);
    picture.fillAmount = 0.5f;
    ExpectNear(See({-0.2f, 0}), Red);
    ExpectNear(See({0.2f, 0}), Black);

    auto& plain = Cover(canvas.Owner(), Green);
    plain.CrossFadeAlpha(0.5f, 0);
    ExpectNear(See({5, 0}), {0, 0.5f, 0});
    EXPECT_EQ(plain.color, Green);
    auto& button = plain.Owner().Add<engine::Button>();
    plain.CrossFadeAlpha(1, 0);
    ExpectNear(See({5, 0}), Green);
    button.interactable = false;  // dimmed
    ExpectNear(See({5, 0}), {0, 0.5f, 0});
    plain.texture = nullptr;
    ExpectNear(See({5, 0}), Black);
}

}
