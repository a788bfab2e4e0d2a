#include <array>
#include <gtest/gtest.h>
#include <limits>
#include <stdexcept>
#include "engine/physics/Physics.h"
#include "engine/physics/TriggersHidden.h"
#include "tests/engine/physics/Room.h"

namespace engine::tests {

static constexpr float Endless = std::numeric_limits<float>::infinity();
static constexpr LayerMask All = LayerMask::All();
static const std::vector<Vec2> Basin{{0, 0}, {10, 0}, {10, 4}, {6, 4}, {6, 1}, {4, 1}, {4, 4}, {0, 4}};

TEST(Queries, RayMeetsTheThickFloorFromBothSides) {
    Room room;
    EdgeCollider& floor = room.Floor();
    RayHit down = Physics::Ray({0, 5}, {0, -1}, Endless, All);
    EXPECT_EQ(down.collider, &floor);
    EXPECT_NEAR_VEC(down.point, (Vec2{0, 0}));
    EXPECT_NEAR_VEC(down.normal, (Vec2{0, 1}));
    EXPECT_NEAR(down.distance, 5, 1e-4);
    EXPECT_NEAR_VEC(Physics::Ray({0, -5}, {0, 3}, Endless, All).point, (Vec2{0, -2.4f}));
    // The ends are round.
    EXPECT_NEAR_VEC(Physics::Ray({-20, -1.2f}, {1, 0}, Endless, All).point, (Vec2{-11.2f, -1.2f}));
    EXPECT_FALSE(Physics::Ray({-11.1f, 5}, {0, -1}, 5, All).collider);
    EXPECT_TRUE(Physics::Ray({-11.1f, 5}, {0, -1}, Endless, All).collider);
}

TEST(Queries, RayStartsInsideAndTriggersCanBeHidden) {
    Room room;
    room.Floor();
    BoxCollider& area = room.Box({2, 1}, {2, 2});
    area.SetTrigger(true);
    RayHit inside = Physics::Ray({2, 1}, {0, -1}, Endless, All);
    EXPECT_EQ(inside.collider, &area);
    EXPECT_EQ(inside.distance, 0);
    EXPECT_EQ(inside.point, (Vec2{2, 1}));
    EXPECT_EQ(inside.normal, (Vec2{0, 1}));
    {
        TriggersHidden hidden;
        { TriggersHidden nested; }
        EXPECT_NEAR_VEC(Physics::Ray({2, 1}, {0, -1}, Endless, All).point, (Vec2{2, 0}));
        std::array<Ref<Collider>, 4> found;
        EXPECT_EQ(Physics::OverlapCircle({2, 1}, 0.1f, All, found), 1);
    }
    try {
        TriggersHidden hidden;
        throw std::runtime_error("in the middle");
    } catch (const std::runtime_error&) {
    }
    EXPECT_EQ(Physics::Ray({2, 1}, {0, -1}, Endless, All).collider, &area);
}

TEST(Queries, RayWithoutDirectionAsksForThePoint) {
    Room room;
    BoxCollider& box = room.Box({0, 0});
    RayHit beside = Physics::Ray({0.51f, 0}, {0, 0}, 1, All);
    EXPECT_FALSE(beside.collider);
    EXPECT_EQ(beside.point, (Vec2{0, 0}));
    for (auto [direction, length] : {std::pair(Vec2{0, 0}, 1.f), {Vec2{1, 0}, 0.f}}) {
        RayHit hit = Physics::Ray({0.5f, 0.2f}, direction, length, All);
        EXPECT_EQ(hit.collider, &box);
        EXPECT_EQ(hit.point, (Vec2{0.5f, 0.2f}));
        EXPECT_EQ(hit.normal, (Vec2{0, 0}));
    }
}

TEST(Queries, LineCanSkipWhereItStarts) {
    Room room;
    PolygonCollider& basin = room.Polygon(Basin);
    EXPECT_EQ(Physics::Line({1, 2}, {9, 2}, All).distance, 0);
    RayHit again = Physics::Line({1, 2}, {9, 2}, All, StartInside::Skip);
    EXPECT_EQ(again.collider, &basin);
    EXPECT_NEAR_VEC(again.point, (Vec2{6, 2}));
    EXPECT_NEAR_VEC(again.normal, (Vec2{-1, 0}));
    EXPECT_NEAR(again.distance, 5, 1e-4);
    for (float y : {0.f, 0.5f, 0.999f})
        EXPECT_FALSE(Physics::Line({1, y}, {9, y}, All, StartInside::Skip).collider) << y;
    EXPECT_FALSE(Physics::Line({1, 2}, {5.9f, 2}, All, StartInside::Skip).collider);
    EXPECT_NEAR_VEC(Physics::Line({-1, 2}, {9, 2}, All, StartInside::Skip).point, (Vec2{0, 2}));
}

TEST(Queries, TouchingCounts) {
    Room room;
    room.Box({0, 0});
    std::array<Ref<Collider>, 4> found;
    EXPECT_EQ(Physics::OverlapCircle({0.75f, 0}, 0.25f, All, found), 1);
    EXPECT_EQ(Physics::OverlapCircle({0.76f, 0}, 0.25f, All, found), 0);
    EXPECT_EQ(Physics::OverlapBox({1, 1}, {1, 1}, All, found), 1);
    EXPECT_EQ(Physics::OverlapBox({1.01f, 1}, {1, 1}, All, found), 0);
    EXPECT_EQ(Physics::OverlapCircle({0.5f, 0.5f}, 0, All, found), 1);
    EXPECT_TRUE(Physics::Ray({-5, 0.5f}, {1, 0}, Endless, All).collider);
}

TEST(Queries, CastBoxTellsTheWayOfItsCentre) {
    Room room;
    room.Edge({{-3, 2}, {3, 2}});
    room.Edge({{1, 3}, {9, 3}});
    std::array<RayHit, 4> hits;
    ASSERT_EQ(Physics::CastBox({0, 99}, {0.055f, 0.1f}, {0, -1}, 9999, All, hits), 1);
    EXPECT_NEAR_VEC(hits[0].point, (Vec2{0, 2}));
    EXPECT_NEAR(hits[0].distance, 96.95f, 1e-4);
    EXPECT_NEAR_VEC(hits[0].normal, (Vec2{0, 1}));
    ASSERT_EQ(Physics::CastBox({0.5f, 99}, {2, 1}, {0, -1}, 9999, All, hits), 2);
    EXPECT_NEAR_VEC(hits[0].point, (Vec2{1, 3}));  // only its right end meets the upper edge
    ASSERT_EQ(Physics::CastBox({0, 2}, {2, 1}, {0, -1}, 9999, All, hits), 1);
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_EQ(hits[0].point, (Vec2{0, 2}));
}

TEST(Queries, FullBufferKeepsWhatIsInFront) {
    Room room;
    std::vector<Collider*> boxes;
    for (int i = 0; i < 130; ++i) boxes.push_back(&room.Box({0, 0}));
    std::array<Ref<Collider>, 128> found;
    ASSERT_EQ(Physics::OverlapCircle({0, 0}, 0.1f, All, found), 128);
    for (int i = 0; i < 128; ++i) EXPECT_EQ(found[i], boxes[129 - i]);  // nothing is drawn: the later in the tree
    std::array<RayHit, 2> hits;
    ASSERT_EQ(Physics::RayAll({0, 5}, {0, -1}, Endless, All, hits), 2);
    EXPECT_EQ(hits[1].collider, boxes[128]);
}

TEST(Queries, OrderByDistanceTreeAndComponent) {
    Room room;
    BoxCollider& first = room.Box({0, 0});
    BoxCollider& below = room.Box({0, 0}, {1, 1}, &first.Owner());
    auto& second = first.Owner().Add<BoxCollider>();
    BoxCollider& last = room.Box({0, -2});
    std::array<RayHit, 8> hits;
    ASSERT_EQ(Physics::RayAll({0, -5}, {0, 1}, Endless, All, hits), 4);
    EXPECT_EQ(hits[0].collider, &last);
    EXPECT_EQ(hits[1].collider, &below);
    EXPECT_EQ(hits[2].collider, &first);
    EXPECT_EQ(hits[3].collider, &second);
}

TEST(Queries, SeeEveryChangeAtOnce) {
    Room room;
    SceneObject& parent = room.Object({0, 0});
    BoxCollider& box = room.Box({0, 0}, {1, 1}, &parent);
    auto isAt = [&](Vec2 point, LayerMask mask = All) { return Physics::Ray(point, {}, 0, mask).collider == &box; };
    EXPECT_TRUE(isAt({0, 0}));
    parent.Place().SetPosition({5, 0});
    EXPECT_TRUE(isAt({5, 0}) && !isAt({0, 0}));
    box.SetSize({3, 1});
    EXPECT_TRUE(isAt({6.4f, 0}));
    box.SetOffset({0, 3});
    EXPECT_TRUE(isAt({5, 3}) && !isAt({5, 0}));
    box.Owner().SetLayer(7);
    EXPECT_TRUE(isAt({5, 3}, LayerMask::Of(7)) && !isAt({5, 3}, LayerMask::Of(0)));
    parent.SetActive(false);
    EXPECT_FALSE(isAt({5, 3}));
    box.Owner().Place().SetParent(&room.root.Place(), Keep::Local);
    EXPECT_TRUE(isAt({0, 3}));
    box.SetEnabled(false);
    EXPECT_FALSE(isAt({0, 3}));
    box.SetEnabled(true);
    EXPECT_TRUE(isAt({0, 3}));
    DestroyNow(&box);
    EXPECT_FALSE(Physics::Ray({0, 3}, {}, 0, All).collider);
}

TEST(Queries, DistanceIsTheShortestWay) {
    Room room;
    BoxCollider &a = room.Box({0, 0}), &b = room.Box({3, 0});
    ColliderDistance apart = Physics::Distance(a, b);
    EXPECT_NEAR(apart.distance, 2, 1e-4);
    EXPECT_NEAR(apart.pointA.x, 0.5f, 1e-4);
    EXPECT_NEAR(apart.pointB.x, 2.5f, 1e-4);
    EXPECT_NEAR_VEC(apart.normal, (Vec2{-1, 0}));

    BoxCollider &small = room.Box({3, 0}, {2, 2}), &big = room.Box({0, 0}, {10, 10});
    big.SetEnabled(false);
    ColliderDistance inside = Physics::Distance(small, big);
    EXPECT_NEAR(inside.distance, -3, 1e-4);
    EXPECT_NEAR(inside.pointA.x, 2, 1e-4);
    EXPECT_NEAR(inside.pointB.x, 5, 1e-4);
    EXPECT_NEAR_VEC(inside.normal, (Vec2{-1, 0}));
}

TEST(Queries, DistanceFreesFromAllPieces) {
    Room room;
    PolygonCollider& basin = room.Polygon(Basin);
    struct {
        Vec2 at, size;
        float distance;
        Vec2 push;
    } cases[] = {
        {{5, 0.7f}, {1, 1}, -0.8f, {0, 0.8f}},   // up into the gap
        {{5, 0.3f}, {3, 1}, -0.8f, {0, -0.8f}},  // too wide for it
        {{1.9f, 2}, {1, 1}, -2.4f, {-2.4f, 0}},
        {{4.5f, 2}, {1, 1}, 0, {}},  // stands in the gap and touches its left side
    };
    for (const auto& c : cases) {
        BoxCollider& box = room.Box(c.at, c.size);
        ColliderDistance result = Physics::Distance(box, basin);
        EXPECT_NEAR(result.distance, c.distance, 1e-4) << c.at;
        EXPECT_NEAR_VEC(result.pointB - result.pointA, c.push);
    }
}

}
