#include "engine/ui/UIRectangle.h"
#include "engine/core/math/Rect.h"
#include "engine/ui/Canvas.h"
#include "tests/engine/render/Stage.h"

namespace engine::tests {

class UIRectangle : public Stage {
protected:
    using Rectangle = engine::UIRectangle;

    static Rectangle& Make(SceneObject* parent = nullptr, Vec2 size = {100, 100}) {
        Rectangle& rectangle = SceneObject::Create("Element", parent).Add<Rectangle>();
        rectangle.SetSizeDelta(size);
        return rectangle;
    }
    static Rectangle& Make(Rectangle& parent, Vec2 size = {100, 100}) { return Make(&parent.Owner(), size); }
};

TEST_F(UIRectangle, HangsOnItsParent) {
    Rectangle& parent = Make(nullptr, {1920, 1080});
    Rectangle& all = Make(parent);
    all.SetAnchorMin({0, 0}), all.SetAnchorMax({1, 1}), all.SetSizeDelta({-40, -20});
    EXPECT_EQ(all.OwnRect(), (Rect{-940, -530, 1880, 1060}));
    EXPECT_EQ(all.OffsetMin(), Vec2(20, 10));
    EXPECT_EQ(all.OffsetMax(), Vec2(-20, -10));
    all.SetOffsetMin({50, 10});
    EXPECT_EQ(all.OwnRect().width, 1850);
    EXPECT_EQ(all.AnchoredPosition(), Vec2(15, 0));
    EXPECT_EQ(all.OffsetMax(), Vec2(-20, -10));

    Rectangle& half = Make(Make(nullptr, {1000, 500}));
    half.SetAnchorMin({0.25f, 0.5f}), half.SetAnchorMax({0.75f, 0.5f});
    half.SetSize(Axis::X, 300);
    EXPECT_EQ(half.SizeDelta(), Vec2(-200, 100));

    Rectangle& turned = Make(parent);
    turned.SetPivot({0, 0.5f});
    EXPECT_EQ(turned.WorldCorners()[0], Vec3(0, -50, 0));
    EXPECT_EQ(turned.WorldCorners()[2], Vec3(100, 50, 0));

    Rectangle& alone = Make(nullptr, {30, 40});  // a plain object above has no size
    alone.SetAnchorMin({0, 0});
    EXPECT_EQ(alone.OwnRect().Size(), Vec2(30, 40));
}

TEST_F(UIRectangle, PlaceAndAnchoredPositionAreOne) {
    Rectangle& parent = Make(nullptr, {200, 100});
    Rectangle& corner = Make(parent, {10, 10});
    Transform& place = corner.Place();
    corner.SetAnchorMin({1, 1}), corner.SetAnchorMax({1, 1});
    corner.SetAnchoredPosition({-20, -30});
    EXPECT_EQ(place.Position(), Vec3(80, 20, 0));
    place.SetPosition({50, 50, 7});
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-50, 0));
    parent.SetSizeDelta({400, 100});  // at once, without a frame
    EXPECT_EQ(place.WorldPosition(), Vec3(150, 50, 7));
    place.SetWorldPosition({1, 2, 3});
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-199, -48));

    Rectangle& other = Make(nullptr, {1000, 1000});
    place.SetParent(&other.Place());  // keeps its place in the world, even below an equal origin
    EXPECT_EQ(place.WorldPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-499, -498));
    place.SetParent(&parent.Place(), Keep::Local);
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-499, -498));

    SceneObject& plain = SceneObject::Create("Plain");
    plain.Place().SetPosition({4, 5, 6});
    Rectangle& added = plain.Add<Rectangle>();  // stays where it is
    EXPECT_EQ(added.AnchoredPosition(), Vec2(4, 5));
    added.SetAnchoredPosition({7, 8});
    DestroyNow(&added);
    EXPECT_EQ(plain.Place().WorldPosition(), Vec3(7, 8, 6));
}

TEST_F(UIRectangle, NothingDriftsWhenValuesAreWrittenBack) {
    Rectangle& parent = Make(nullptr, {1919.3f, 1081.7f});
    Rectangle& element = Make(parent);
    element.SetAnchorMin({0.1f, 0.2f}), element.SetAnchorMax({0.7f, 0.9f}), element.SetPivot({0.3f, 0.6f});
    element.SetAnchoredPosition({12.345f, -0.789f}), element.SetSizeDelta({-33.3f, 0.1f});
    auto values = [&] {
        return std::array{element.AnchorMin(), element.AnchorMax(), element.Pivot(), element.AnchoredPosition(),
                          element.SizeDelta()};
    };
    auto before = values();
    for (int i = 0; i < 100; ++i) {
        element.Place().SetPosition(element.Place().Position());
        element.SetAnchorMax(element.AnchorMax()), element.SetAnchorMin(element.AnchorMin());
        element.SetAnchoredPosition(element.AnchoredPosition()), element.SetSizeDelta(element.SizeDelta());
        element.SetPivot(element.Pivot());
        element.SetOffsetMin(element.OffsetMin()), element.SetOffsetMax(element.OffsetMax());
    }
    EXPECT_EQ(values(), before);
    EXPECT_EQ(Copy(element.Owner(), &parent.Owner()).Get<Rectangle>()->OffsetMax(), element.OffsetMax());
}

TEST_F(UIRectangle, TellsOfRealChangesOnlyParentsFirst) {
    Rectangle& parent = Make(nullptr, {100, 100});
    Rectangle &stretched = Make(parent), &fixed = Make(parent), &inner = Make(stretched);
    stretched.SetAnchorMin({0, 0}), stretched.SetAnchorMax({1, 1}), stretched.SetSizeDelta({0, 0});
    inner.SetAnchorMin({0, 0}), inner.SetAnchorMax({1, 1}), inner.SetSizeDelta({0, 0});
    static std::string told;
    static Rectangle *first, *second;
    told.clear(), first = &stretched, second = &inner;
    parent.OnResized.Add(+[] {
        told += "parent ";
        first->SetAnchoredPosition({3, 3});
    });
    stretched.OnResized.Add(+[] { told += "stretched "; });
    fixed.OnResized.Add(+[] { told += "fixed "; });
    inner.OnResized.Add(+[] { told += second->OwnRect().width == 300 ? "inner " : "late "; });
    inner.OnParentChanged.Add(+[] { told += "moved "; });
    parent.SetSizeDelta({300, 100});
    EXPECT_EQ(told, "parent stretched inner ");
    parent.SetSizeDelta({300, 100});
    parent.SetAnchoredPosition({1, 1});
    EXPECT_EQ(told, "parent stretched inner ");
    told.clear();
    inner.Place().SetParent(&parent.Place());  // as large as before
    EXPECT_EQ(told, "moved ");
}

TEST_F(UIRectangle, FindsThePointUnderAFinger) {
    camera.Place().SetPosition({100, 0, -32000});  // 200 × 100 pixels show 20 × 10 units
    engine::Canvas& canvas = SceneObject::Create("Canvas").Add<engine::Canvas>();
    Rectangle& element = Make(&canvas.Owner());
    element.SetAnchoredPosition({540, 0});
    Vec2 local;
    ASSERT_TRUE(element.ToLocal({150, 60}, local));
    EXPECT_NEAR(local.x, 0, 0.01f);
    EXPECT_NEAR(local.y, 108, 0.01f);
    element.Place().SetScale({0, 0, 0});
    EXPECT_FALSE(element.ToLocal({150, 60}, local));
}

}
