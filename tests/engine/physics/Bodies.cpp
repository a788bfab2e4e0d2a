#include <gtest/gtest.h>
#include "engine/core/math/Box.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Assets.h"
#include "engine/scene/frame/Phases.h"
#include "tests/engine/physics/Room.h"

namespace engine::tests {

static void StepBodies(int steps) {
    while (steps-- > 0) Phases::Simulate();
}

static Body& Loose(Collider& collider, float gravityScale = 1) {
    auto& body = collider.Owner().Add<Body>();
    body.SetGravityScale(gravityScale);
    return body;
}

static Vec2 At(const Component& component) { return component.Place().WorldPosition(); }

TEST(Bodies, ForceLastsOneStepAndImpulseActsAtOnce) {
    Room room;
    Body& body = Loose(room.Box({0, 0}), 0);
    body.AddForce({150, 0}, ForceMode::Force);
    EXPECT_EQ(body.Velocity(), (Vec2{0, 0}));
    body.AddForce({0, 10}, ForceMode::Impulse);
    EXPECT_EQ(body.Velocity(), (Vec2{0, 10}));
    for (int i = 0; i < 2; ++i) {
        StepBodies(1);
        EXPECT_NEAR_VEC(body.Velocity(), (Vec2{2.5f, 10}));
    }
    body.SetBodyType(BodyType::Kinematic);
    body.AddForce({150, 0}, ForceMode::Force);
    body.AddForce({0, 10}, ForceMode::Impulse);
    EXPECT_NEAR_VEC(body.Velocity(), (Vec2{2.5f, 10}));  // keeps its speed, takes no more
    body.SetBodyType(BodyType::Dynamic);
    body.AddForce({150, 0}, ForceMode::Force);
    body.SetSimulated(false);
    StepBodies(1);
    body.SetSimulated(true);
    StepBodies(1);
    EXPECT_NEAR_VEC(body.Velocity(), (Vec2{2.5f, 10}));
}

TEST(Bodies, FallWithGravityAndDrag) {
    Room room;
    Body& body = room.Object({0, 0}).Add<Body>();  // without any collider
    body.SetGravityScale(3.5f);
    body.SetLinearDrag(0.1f);
    StepBodies(1);
    EXPECT_NEAR(body.Velocity().y, -0.5713f, 1e-4);
    StepBodies(29);
    EXPECT_NEAR(body.Velocity().y, -16.73f, 0.01);
    EXPECT_LT(At(body).y, -4);
}

TEST(Bodies, RestOnTheFloorToTheBit) {
    Room room;
    room.Floor();
    BoxCollider& box = room.Box({0.1f, 1});
    Loose(box);
    box.Owner().Place().SetPosition({0.1f, 1, 3});
    StepBodies(200);
    EXPECT_GE(box.Bounds().Min().y, 0);
    EXPECT_LE(box.Bounds().Min().y, 0.02f);
    Vec3 rest = box.Place().WorldPosition();
    EXPECT_EQ(rest.z, 3);
    StepBodies(100);
    EXPECT_EQ(box.Place().WorldPosition(), rest);
}

TEST(Bodies, WakeWhenTheirShelfGoes) {
    for (int how = 0; how < 4; ++how) {
        Room room;
        BoxCollider& shelf = room.Box({0, 0}, {3, 1});
        if (how == 3) Loose(shelf).SetBodyType(BodyType::Kinematic);
        BoxCollider& box = room.Box({0, 1});
        Body& body = Loose(box);
        StepBodies(120);
        float rest = At(box).y;
        ASSERT_EQ(body.Velocity().y, 0) << how;
        if (how == 0) shelf.Place().SetPosition({50, 0, 0});
        else if (how == 1) shelf.SetEnabled(false);
        else if (how == 2) Physics::IgnorePair(&shelf, &box, true);
        else shelf.Place().SetPosition({50, 0, 0});
        StepBodies(1);
        EXPECT_LT(At(box).y, rest) << how;
    }
}

TEST(Bodies, ArePushedOutWhenAWallComesToThem) {
    Room room;
    room.Floor();
    BoxCollider &box = room.Box({0, 0.52f}), &wall = room.Box({-5, 0.6f});
    Loose(box).SetConstraints(Body::FreezeRotation);
    StepBodies(120);
    wall.Place().SetPosition({-0.7f, 0.6f, 0});
    StepBodies(60);
    EXPECT_GT(At(box).x, 0.25f);
}

TEST(Bodies, SleepEvenWhenJammed) {
    Room room;
    room.Floor();
    room.Box({-0.61f, 0}, {1, 40}), room.Box({0.61f, 0}, {1, 40});
    BoxCollider& box = room.Box({0.04f, 0.52f}, {0.28f, 1});
    Loose(box).SetConstraints(Body::FreezeRotation);
    StepBodies(300);
    Vec2 rest = At(box);
    for (int i = 0; i < 60; ++i) {
        StepBodies(1);
        ASSERT_EQ(At(box), rest);
    }
}

TEST(Bodies, GoWhereGameCodePutsThem) {
    Room room;
    SceneObject& parent = room.Object({0, 0});
    BoxCollider& box = room.Box({0, 0}, {1, 1}, &parent);
    Body& body = Loose(box, 0);
    body.SetVelocity(Vec2{6, 0});
    StepBodies(1);
    EXPECT_NEAR(At(box).x, 0.1f, 1e-4);
    parent.Place().SetPosition({0, 5, 0});
    StepBodies(1);
    EXPECT_NEAR_VEC(At(box), (Vec2{0.2f, 5}));

    body.SetBodyType(BodyType::Kinematic);  // a kinematic thing follows its parent
    body.SetVelocity(Vec2{});
    for (int i = 1; i < 5; ++i) {
        parent.Place().SetPosition({static_cast<float>(i), 5, 0});
        StepBodies(1);
        EXPECT_NEAR_VEC(At(box), (Vec2{0.2f + static_cast<float>(i), 5}));
    }
}

TEST(Bodies, TurnByTheDifference) {
    Room room;
    SceneObject& mirror = room.Object({0, 0});
    mirror.Place().SetScale({-1, 1, 1});
    SceneObject& object = room.Object({0, 2}, &mirror);
    object.Place().SetAngles({0, 0, 30});
    auto& box = object.Add<BoxCollider>();
    box.SetSize({4, 0.2f});
    Loose(box);
    room.Edge({{-0.8f, 0}, {-0.7f, 0}}, 0.5f);  // catches one side
    Vec3 before = object.Place().WorldScale();
    float slope = box.Bounds().Size().y;
    StepBodies(100);
    EXPECT_GT(std::abs(box.Bounds().Size().y - slope), 0.05f);
    EXPECT_NEAR_VEC(Vec2(object.Place().WorldScale()), Vec2(before));
}

TEST(Bodies, CarryBodiesBelowThem) {
    Room room;
    SceneObject& cart = room.Object({0, 0});
    auto& cartBody = cart.Add<Body>();
    cartBody.SetGravityScale(0);
    cartBody.SetVelocity(Vec2{6, 0});
    BoxCollider& hat = room.Box({0, 1}, {1, 1}, &cart);
    Loose(hat).SetBodyType(BodyType::Kinematic);
    BoxCollider& bird = room.Box({0, 3}, {1, 1}, &cart);
    Loose(bird, 0).SetVelocity(Vec2{0, 6});
    StepBodies(30);
    EXPECT_NEAR_VEC(At(cartBody), (Vec2{3, 0}));
    EXPECT_NEAR_VEC(At(hat), (Vec2{3, 1}));
    EXPECT_LT((At(bird) - Vec2{0, 6}).Length(), 0.01f);  // flies by itself
}

TEST(Bodies, BounceAndSlideByMaterial) {
    Room room;
    room.Floor();
    auto& rubber = static_cast<PhysicsMaterial&>(Assets::Create(TypeOf<PhysicsMaterial>()));
    rubber.bounciness = 0.8f;
    BoxCollider &bouncing = room.Box({-3, 2}), &dull = room.Box({3, 2});
    Loose(bouncing).material = &rubber;
    Loose(dull);
    float highest = 0;
    StepBodies(35);
    for (int i = 0; i < 60; ++i) {
        StepBodies(1);
        highest = std::max(highest, At(bouncing).y);
        EXPECT_LT(At(dull).y, 0.6f);
    }
    EXPECT_GT(highest, 1.2f);
    DestroyNow(&rubber);
}

TEST(Bodies, StandStillWhileNotRunning) {
    Room room;
    BoxCollider& box = room.Box({0, 0});
    Loose(box);
    Physics::SetRunning(false);
    StepBodies(5);
    EXPECT_EQ(At(box).y, 0);
    EXPECT_TRUE(Physics::Ray({0, 0}, {}, 0, LayerMask::All()).collider);
    Physics::SetRunning(true);
    StepBodies(5);
    EXPECT_LT(At(box).y, 0);
}

TEST(Bodies, SurviveTinyScales) {
    Room room;
    room.Floor();
    BoxCollider& box = room.Box({0, 2});
    Loose(box);
    for (float scale : {0.0001f, 0.f, -1.f, 0.01f, 1e9f, 1.f}) {
        box.Place().SetScale({scale, scale, 1});
        box.Place().SetPosition({0, 2, 0});
        StepBodies(2);
        EXPECT_EQ(Physics::Ray(At(box), {}, 0, LayerMask::All()).collider, scale == 0 ? nullptr : &box) << scale;
    }
}

TEST(Bodies, LeaveThePlayWhileTheirShapeIsGone) {
    Room room;
    BoxCollider& box = room.Box({0, 2});
    Body& body = Loose(box);
    for (float scale : {1.f, 0.f, 1.f}) {
        box.Place().SetScale({scale, scale, 1});
        StepBodies(1);
        body.SetSimulated(false);
        StepBodies(1);
        body.SetSimulated(true);
        StepBodies(1);
    }
    EXPECT_LT(At(box).y, 2);
}

TEST(Bodies, TurnByTorqueAndByTheirSpeed) {
    Room room;
    Body &pushed = Loose(room.Box({0, 0}), 0), &driven = Loose(room.Box({5, 0})), &stiff = Loose(room.Box({10, 0}), 0);
    driven.SetBodyType(BodyType::Kinematic);
    driven.SetAngularVelocity(90);
    stiff.SetConstraints(Body::FreezeRotation);
    for (Body* body : {&pushed, &stiff}) body->AddTorque(1.f / 6, ForceMode::Impulse);  // the inertia of a unit box
    StepBodies(30);
    EXPECT_NEAR(pushed.AngularVelocity(), 57.3f, 0.1f);
    EXPECT_NEAR(pushed.Place().Angles().z, 28.65f, 0.1f);
    EXPECT_NEAR(driven.Place().Angles().z, 45, 0.1f);
    EXPECT_EQ(stiff.Place().Angles().z, 0);
    pushed.AddTorque(-10, ForceMode::Force);  // for one step, which is the opposite impulse
    StepBodies(2);
    EXPECT_NEAR(pushed.AngularVelocity(), 0, 0.1f);

    // Set free and spun in the same frame, it keeps the spin.
    stiff.SetConstraints(0);
    stiff.SetAngularVelocity(90);
    StepBodies(30);
    EXPECT_NEAR(stiff.Place().Angles().z, 45, 0.1f);
}

TEST(Bodies, StayOnAFrozenAxis) {
    Room room;
    Body &falls = Loose(room.Box({0, 0})), &glides = Loose(room.Box({5, 0}));
    falls.SetConstraints(Body::FreezeX);
    glides.SetConstraints(Body::FreezeY);
    for (Body* body : {&falls, &glides}) body->AddForce({2, 0}, ForceMode::Impulse);
    StepBodies(30);
    EXPECT_EQ(At(falls).x, 0);
    EXPECT_LT(At(falls).y, -1);
    EXPECT_NEAR_VEC(At(glides), (Vec2{6, 0}));
}

TEST(Bodies, FallThroughWhatIsLocked) {
    Room room;
    Collider& floor = room.Floor();
    Body& box = Loose(room.Box({0, 0.51f}));
    StepBodies(120);
    auto isFound = [] { return bool(Physics::Ray({5, 5}, {0, -1}, 10, LayerMask::Of(0)).collider); };
    ColliderLock first = floor.Lock();
    { ColliderLock second = floor.Lock(); }
    EXPECT_FALSE(isFound());
    EXPECT_TRUE(floor.IsEnabled()) << "a save would keep it off";
    StepBodies(30);
    EXPECT_LT(At(box).y, 0);
    first = {};
    EXPECT_TRUE(isFound());
    first = floor.Lock();  // which outlives its collider
    DestroyNow(&floor.Owner());
}

}
