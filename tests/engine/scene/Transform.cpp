#include "engine/scene/Transform.h"
#include <cmath>
#include <gtest/gtest.h>
#include "engine/scene/IPlacer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/Steps.h"

namespace engine {
static std::ostream& operator<<(std::ostream& out, const Vec3& v) {
    return out << '(' << v.x << ", " << v.y << ", " << v.z << ')';
}
}

namespace engine::tests {

struct Local {
    Vec3 position, angles, scale{1, 1, 1};
};

class Transform : public testing::Test {
protected:
    void TearDown() override { Steps::DestroyEverything(); }

    static engine::Transform& Make(const Local& local, engine::Transform* parent = nullptr) {
        engine::Transform& place = SceneObject::Create("x", parent ? &parent->Owner() : nullptr).Place();
        place.SetPosition(local.position);
        place.SetAngles(local.angles);
        place.SetScale(local.scale);
        return place;
    }
    static void ExpectNear(Vec3 is, Vec3 wanted, float tolerance = 1e-4f) {
        EXPECT_LE((is - wanted).Length(), tolerance) << is << " is not " << wanted;
    }
    static void ExpectSame(const engine::Transform& place, const Local& wanted) {
        EXPECT_EQ(place.Position(), wanted.position);
        EXPECT_EQ(place.Angles(), wanted.angles);
        EXPECT_EQ(place.Scale(), wanted.scale);
    }
};

TEST_F(Transform, SolvesLocalValuesWhenItsParentChanges) {
    struct {
        Local parent, object, attached;
    } cases[] = {
        {{{2, 0}, {}, {-1, 1, 1}}, {{3, 1}, {0, 0, 30}}, {{-1, 1}, {0, 0, 330}, {-1, 1, 1}}},
        {{{}, {}, {-0.67f, 0.67f, 1}}, {{1, 1}}, {{-1.49254f, 1.49254f}, {}, {-1.49254f, 1.49254f, 1}}},
        {{{5, 5}}, {{}, {}, {1, -1, 1}}, {{-5, -5}, {}, {1, -1, 1}}},
        {{{}, {0, 180, 0}}, {{3, 1}, {0, 0, 30}}, {{-3, 1}, {0, 180, 30}}},
        {{{}, {}, {1, -1, 1}}, {{0, 1}}, {{0, -1}, {0, 0, 180}, {-1, 1, 1}}},  // y stays up, x takes the mirroring
        {{{1, 1, -320}, {}, {-1, 1, 0}}, {{2, 3, 7}, {0, 0, 10}, {1, 2, 1}}, {{-1, 2, 0}, {0, 0, 350}, {-1, 2, 1}}},
        {{{}, {}, {0, 0, 1}}, {{2, 3}, {0, 0, 45}, {3, 3, 1}}, {{}, {0, 0, 45}, {3, 3, 1}}},
    };
    for (auto& [parent, object, attached] : cases) {
        engine::Transform& place = Make(object);
        engine::Transform& above = Make(parent);
        place.SetParent(&above);
        ExpectNear(place.Position(), attached.position);
        ExpectNear(place.Angles(), attached.angles);
        ExpectNear(place.Scale(), attached.scale);
        if (parent.scale.x * parent.scale.z == 0) continue;

        ExpectNear(place.WorldPosition(), object.position);
        place.SetParent(nullptr);
        ExpectNear(place.Position(), object.position);
        ExpectNear(place.Angles(), object.angles);
        ExpectNear(place.Scale(), object.scale);
    }
}

TEST_F(Transform, NothingDriftsBetweenParents) {
    const Local odd{{0.1f, -7.3f, 31999.7f}, {5, 0, 123.4f}, {-0.67f, 0.31f, 1}};
    engine::Transform& rest = Make({{}});
    engine::Transform& shifted = Make({{3.3f, 0.7f}});
    engine::Transform& skewed = Make({{1, 2}, {0, 0, 33}, {2, 0.7f, 1}});
    engine::Transform& place = Make(odd);
    for (int i = 0; i < 100; ++i) {
        place.SetParent(&rest);
        ExpectSame(place, odd);
        place.SetParent(nullptr);
    }
    ExpectSame(place, odd);

    place.SetParent(&shifted);
    EXPECT_EQ(place.Angles(), odd.angles);
    EXPECT_EQ(place.Scale(), odd.scale);

    engine::Transform& flat = Make({{0.1f, -7.3f}, {0, 0, 123.4f}, {-0.67f, 0.31f, 1}});
    for (int i = 0; i < 1000; ++i) flat.SetParent(&skewed), flat.SetParent(nullptr);
    ExpectNear(flat.Position(), {0.1f, -7.3f}, 1e-3f);
    ExpectNear(flat.Angles(), {0, 0, 123.4f}, 1e-2f);
    ExpectNear(flat.Scale(), {-0.67f, 0.31f, 1}, 1e-3f);
}

TEST_F(Transform, KeepsAnglesAsWritten) {
    struct {
        float written, read;
    } cases[] = {{65, 65}, {-90, 270}, {360, 0}, {450, 90}, {-1e-9f, 0}, {1000, 280}, {-1000, 80}};
    engine::Transform& place = Make({});
    for (auto [written, read] : cases) {
        place.SetAngles({0, 0, written});
        EXPECT_EQ(place.Angles().z, read) << written;
    }
}

TEST_F(Transform, TurnsAboutZThenXThenY) {
    struct {
        Vec3 angles, point, world;
    } cases[] = {
        {{0, 90, 90}, {0, 0, 1}, {1, 0, 0}},
        {{180, 90, 90}, {0, 0, 1}, {-1, 0, 0}},
        {{5, 0, 0}, {0, -1, 0}, {0, -0.996195f, -0.087156f}},
        {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}},
    };
    for (auto [angles, point, world] : cases) {
        engine::Transform& place = Make({{}, angles});
        ExpectNear(place.ToWorld(point), world, 1e-6f);
        ExpectNear(place.ToLocal(world), point, 1e-5f);
        ExpectNear(place.Rotation() * point, world, 1e-6f);
    }
}

TEST_F(Transform, WorldValuesFollowEveryChange) {
    engine::Transform& a = Make({{1, 0}});
    engine::Transform& b = Make({{1, 0}}, &a);
    engine::Transform& c = Make({{1, 0, -5}, {0, 0, 10}}, &b);
    EXPECT_EQ(c.WorldPosition(), Vec3(3, 0, -5));
    a.SetPosition({2, 0});
    EXPECT_EQ(c.WorldPosition(), Vec3(4, 0, -5));
    b.SetAngles({0, 0, 90});
    ExpectNear(c.WorldPosition(), {3, 1, -5});
    ExpectNear(c.WorldAngles(), {0, 0, 100});
    a.SetScale({-2, 2, 1});
    ExpectNear(c.WorldPosition(), {0, 2, -5});
    ExpectNear(c.WorldScale(), {-2, 2, 1});
    ExpectNear(c.WorldAngles(), {0, 0, 260});

    c.SetWorldPosition({7, 8, 9});
    ExpectNear(c.WorldPosition(), {7, 8, 9});
    c.SetWorldAngles({0, 0, 20});
    ExpectNear(c.WorldAngles(), {0, 0, 20});
    c.SetWorldRotation(Quaternion::FromAngles({0, 180, 50}));
    ExpectNear(c.WorldAngles(), {0, 180, 50});
    c.SetWorldAngles({0, 0, 20});
    c.RotateAround({7, 7}, 90);
    ExpectNear(c.WorldPosition(), {6, 7, 9});
    ExpectNear(c.WorldAngles(), {0, 0, 110});
}

TEST_F(Transform, DropsNaNAndWritesInfinity) {
    engine::Transform& place = Make({{1, 2, 3}, {0, 0, 4}});
    float nan = NAN;
    place.SetPosition({5, nan, 5});
    place.SetWorldPosition({5, 5, nan});
    place.SetAngles({nan, 5, 5});
    place.SetScale({nan, 5, 5});
    ExpectSame(place, {{1, 2, 3}, {0, 0, 4}});
    place.SetPosition({INFINITY, 2, 3});
    EXPECT_EQ(place.WorldPosition(), Vec3(INFINITY, 2, 3));
}

TEST_F(Transform, KnowsItsSiblings) {
    engine::Transform& parent = Make({});
    engine::Transform* children[4];
    for (int i = 0; i < 4; ++i) children[i] = &Make({}, &parent), children[i]->Owner().name = std::to_string(i);
    auto order = [&] {
        std::string names;
        for (engine::Transform* child : parent.Children()) names += child->Owner().name;
        return names;
    };
    children[3]->SetIndex(1);
    EXPECT_EQ(order(), "0312");
    children[0]->SetIndex(2);
    EXPECT_EQ(order(), "3102");
    children[3]->SetIndex(99);
    EXPECT_EQ(order(), "1023");
    EXPECT_EQ(children[3]->Index(), 3);
    EXPECT_EQ(parent.Child("2"), children[2]);
    children[1]->SetParent(&parent);  // nothing changes
    EXPECT_EQ(order(), "1023");
    parent.SetParent(children[1]);  // refused
    EXPECT_EQ(parent.Parent(), nullptr);
}

TEST_F(Transform, FramesAndPlacersDecideInstead) {
    engine::Transform& room = Make({{100, 0}});
    engine::Transform& camera = Make({{5, 5}});
    engine::Transform& canvas = Make({{1, 1}}, &room);
    canvas.SetFrame(&camera);
    EXPECT_EQ(canvas.WorldPosition(), Vec3(6, 6));
    camera.SetPosition({10, 10});
    EXPECT_EQ(canvas.WorldPosition(), Vec3(11, 11));
    canvas.SetParent(nullptr);
    EXPECT_EQ(canvas.Position(), Vec3(1, 1));
    DestroyNow(&camera.Owner());
    EXPECT_EQ(canvas.WorldPosition(), Vec3(1, 1));

    struct Rectangle : IPlacer {
        Vec2 xy{3, 4};
        Vec2 LocalXY() const override { return xy; }
        void Moved(Vec2 to) override { xy = to * 2; }
    } rectangle;
    canvas.SetPosition({1, 1, 7});
    canvas.SetPlacer(&rectangle);
    EXPECT_EQ(canvas.WorldPosition(), Vec3(3, 4, 7));
    canvas.SetWorldPosition({5, 5, 8});
    EXPECT_EQ(canvas.Position(), Vec3(10, 10, 8));
    rectangle.xy = {0, 0};
    canvas.MarkChanged();
    EXPECT_EQ(canvas.WorldPosition(), Vec3(0, 0, 8));
    canvas.SetPlacer(nullptr);
}

}
