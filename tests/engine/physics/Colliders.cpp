#include <array>
#include <gtest/gtest.h>
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Layers.h"
#include "engine/physics/Physics.h"
#include "tests/engine/physics/Room.h"

namespace engine::tests {

static void ExpectBounds(const Box& bounds, Vec2 min, Vec2 max) {
    EXPECT_NEAR_VEC(Vec2(bounds.Min()), min);
    EXPECT_NEAR_VEC(Vec2(bounds.Max()), max);
}

TEST(Colliders, BoundsFollowTheObject) {
    Room room;
    SceneObject& mirror = room.Object({0, 0});
    mirror.Place().SetScale({-1, 1, 1});
    BoxCollider& box = room.Box({0, 0}, {1, 1}, &mirror);
    box.SetOffset({1, 0});
    ExpectBounds(box.Bounds(), {-1.5f, -0.5f}, {-0.5f, 0.5f});
    EXPECT_TRUE(box.Contains({-1, 0}));

    BoxCollider& turned = room.Box({0, 0}, {2, 1});
    turned.Owner().Place().SetScale({2, 3, 1});
    turned.Owner().Place().SetAngles({0, 0, 90});
    ExpectBounds(turned.Bounds(), {-1.5f, -2}, {1.5f, 2});
    ExpectBounds(turned.BoundsAtUnitScale(), {-0.5f, -1}, {0.5f, 1});

    SceneObject& asleep = room.Object({0, 0});
    asleep.SetActive(false);
    BoxCollider& sleeping = room.Box({0, 0}, {1, 1}, &asleep);
    asleep.Place().SetPosition({4, 0, 0});
    ExpectBounds(sleeping.Bounds(), {3.5f, -0.5f}, {4.5f, 0.5f});
    sleeping.Owner().Place().SetPosition({1, 0, 0});
    ExpectBounds(sleeping.Bounds(), {4.5f, -0.5f}, {5.5f, 0.5f});
}

TEST(Colliders, BoundsCountRoundShapesButNoEdgeRadius) {
    Room room;
    EXPECT_NEAR(room.Floor().Bounds().Max().y, -1.2f, 1e-4);
    CircleCollider& circle = room.Circle({1, 1}, 0.5f);
    circle.Owner().Place().SetScale({-1, 3, 1});
    ExpectBounds(circle.Bounds(), {-0.5f, -0.5f}, {2.5f, 2.5f});
    auto& capsule = room.Object({0, 0}).Add<CapsuleCollider>();
    capsule.SetSize({1, 4});
    ExpectBounds(capsule.Bounds(), {-0.5f, -2}, {0.5f, 2});
    auto& empty = room.Object({3, 2}).Add<EdgeCollider>();
    ExpectBounds(empty.Bounds(), {3, 2}, {3, 2});
}

TEST(Colliders, ContainWhatTheirBorderTouches) {
    Room room;
    BoxCollider& box = room.Box({0, 0});
    box.SetEdgeRadius(0.1f);
    box.SetEnabled(false);
    EXPECT_TRUE(box.Contains({0.6f, 0}));
    EXPECT_FALSE(box.Contains({0.6f, 0.6f}));  // the corner is round
    EXPECT_FALSE(room.Edge({{0, 0}, {2, 0}}).Contains({1, 0}));
    EXPECT_TRUE(room.Floor().Contains({0, -0.01f}));
    PolygonCollider& paths = room.Polygon({});
    paths.SetPaths({{{0, 0}, {1, 0}, {1, 1}}, {{5, 0}, {5, 1}, {6, 1}, {6, 0}}});
    EXPECT_TRUE(paths.Contains({0.9f, 0.5f}) && paths.Contains({5.5f, 0.5f}));
    EXPECT_FALSE(paths.Contains({0.1f, 0.5f}));
}

TEST(Colliders, CutOutlinesIntoWhatTheyCover) {
    // Area and cover of a comb, a spiral and a star, run through both ways and with doubled corners.
    std::vector<std::vector<Vec2>> outlines{
        {{0, 0},
         {9, 0},
         {9, 5},
         {8, 5},
         {8, 1},
         {7, 1},
         {7, 5},
         {6, 5},
         {6, 1},
         {5, 1},
         {5, 5},
         {4, 5},
         {4, 1},
         {3, 1},
         {3, 5},
         {0, 5}},
        {{0, 0},
         {8, 0},
         {8, 8},
         {1, 8},
         {1, 2},
         {6, 2},
         {6, 6},
         {3, 6},
         {3, 4},
         {4, 4},
         {4, 5},
         {5, 5},
         {5, 3},
         {2, 3},
         {2, 7},
         {7, 7},
         {7, 1},
         {0, 1}},
    };
    std::vector<Vec2>& star = outlines.emplace_back();
    for (int i = 0; i < 40; ++i)
        star.push_back(Vec2{4, 4} + Vec2{std::cos(i * 0.15708f), std::sin(i * 0.15708f)} * (i % 2 ? 3.9f : 2.f));
    auto isInside = [](const std::vector<Vec2>& outline, Vec2 p) {
        bool inside = false;
        for (size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
            Vec2 a = outline[i], b = outline[j];
            if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
        }
        return inside;
    };
    Room room;
    for (std::vector<Vec2> outline : outlines)
        for (bool reversed : {false, true}) {
            if (reversed) outline = {outline.rbegin(), outline.rend()};
            std::vector<Vec2> doubled;
            for (Vec2 corner : outline) doubled.insert(doubled.end(), {corner, corner});
            PolygonCollider& polygon = room.Polygon(doubled);
            for (float x = 0.0717f; x < 9; x += 0.3137f)
                for (float y = 0.0431f; y < 9; y += 0.3319f)
                    ASSERT_EQ(polygon.Contains({x, y}), isInside(outline, {x, y})) << Vec2{x, y};
        }
}

TEST(Colliders, TouchWithinAHairsBreadth) {
    Room room;
    room.Box({0, 0}).Owner().SetLayer(9);
    EXPECT_TRUE(room.Box({1.015f, 0}).IsTouching(LayerMask::Of(9)));
    EXPECT_FALSE(room.Box({1.03f, 0}).IsTouching(LayerMask::Of(9)));
    EXPECT_FALSE(room.Box({0, 1.01f}).IsTouching(LayerMask::Of(8)));
}

TEST(Colliders, BelongToTheNearestBody) {
    Room room;
    SceneObject& outer = room.Object({0, 0});
    SceneObject& inner = room.Object({0, 0}, &outer);
    Body &outerBody = outer.Add<Body>(), &innerBody = inner.Add<Body>();
    BoxCollider& probe = room.Box({0, 0}, {1, 1}, &inner);
    BoxCollider& socket = room.Box({0.2f, 0});
    auto finds = [&] { return Physics::Ray({-0.45f, 0}, {}, 0, LayerMask::All()).collider == &probe; };
    EXPECT_TRUE(finds());
    outerBody.SetSimulated(false);
    EXPECT_TRUE(finds());
    innerBody.SetSimulated(false);
    EXPECT_FALSE(finds());
    std::array<Ref<Collider>, 4> found;
    ASSERT_EQ(Physics::Overlap(probe, LayerMask::All(), found), 1);  // a held object still searches
    EXPECT_EQ(found[0], &socket);
    outerBody.SetSimulated(true);
    DestroyNow(&innerBody);
    EXPECT_TRUE(finds());
    probe.SetEnabled(false);
    EXPECT_EQ(Physics::Overlap(probe, LayerMask::All(), found), 0);
}

TEST(Colliders, LayersHaveNamesAndKeepApart) {
    Layers::Add(8, "L_INTERACTIVE");
    Layers::Add(8, "Toys");
    Layers::Add(12, "L_SOCKET");
    Layers::KeepApart(LayerMask::Of(8) | LayerMask::Of(12));
    EXPECT_EQ(Layers::Number("Toys"), 8);
    EXPECT_EQ(Layers::Name(8), "L_INTERACTIVE");
    EXPECT_EQ(Layers::Number("Nowhere"), -1);
    EXPECT_EQ(Layers::Mask({"L_SOCKET", "Nowhere", "Toys"}), LayerMask::Of(8) | LayerMask::Of(12));
    EXPECT_FALSE(Layers::TouchedBy(8).Has(12) || Layers::TouchedBy(12).Has(12));
    EXPECT_TRUE(Layers::TouchedBy(8).Has(9) && Layers::TouchedBy(9).Has(8));
    Layers::KeepApart({});
}

}
