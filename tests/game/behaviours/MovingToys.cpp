#include "engine/physics/Body.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/LineRenderer.h"
#include "game/behaviours/motion/ZDEInverseKinematic.h"
#include "game/behaviours/motion/ZDELineFollow.h"
#include "game/behaviours/motion/ZDERepelObject.h"
#include "game/behaviours/motion/ZDLimitsEffector.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/kit/Maths.h"
#include "game/toys/playthings/ZDEMovingBalls.h"
#include "game/toys/vehicles/ZDECar.h"
#include "tests/game/Heard.h"
#include "tests/game/behaviours/FurnishedRoom.h"

/// What drives, swings, bends or is pushed by itself.
class MovingToys : public FurnishedRoom {
protected:
    static void Tap(Vec2 at) {
        Touch(FingerAction::Down, at);
        Touch(FingerAction::Up, at);
    }
    template <class T> static void Region(std::vector<Vec2> outline) {
        SceneObject& region = SceneObject::Create("Region");
        region.Add<PolygonCollider>().SetPaths({std::move(outline)});
        region.Get<PolygonCollider>()->SetTrigger(true);
        region.Add<T>();
    }
};

TEST_F(MovingToys, ACarDrivesUntilSomethingEndsIt) {
    struct Case {
        const char* what;
        float facing, damp;
        bool onShelf;
        float endsAt;
        int stops;
    };
    Ref<Transform> shelf = Put<Transform>("Shelf", {57, 4});
    for (Case each : {Case{"the room's end", 1, 0, false, 65.4f, 1},
                      {"the other end", -1, 0, false, 48.6f, 1},
                      {"its speed", 1, 1, false, 61.5f, 0},
                      {"the shelf's end", -1, 0, true, 54.2f, 1}}) {
        Ref<ZDECar> car = Furnish<ZDECar>("LivingCar", "Car", {57, each.onShelf ? 4.f : 0.5f});
        if (each.onShelf) car->Place().SetParent(shelf);
        car->randomDirection = false;
        car->speed = 3;
        car->damp = each.damp;
        car->SetScale({each.facing, 1});
        Heard stopped(car->OnStopped);
        car->Tap();
        Step(240);
        EXPECT_NEAR(car->WorldPositionX(), each.endsAt, 0.15f) << each.what;
        EXPECT_EQ(stopped.count, each.stops) << each.what;
        EXPECT_EQ(VoicesOf("toy-motor-loop"), 0) << each.what;
        DestroyNow(&car->Owner());
    }
}

TEST_F(MovingToys, ACarDrivesBackFromEitherEdgeOfTheView) {
    for (float facing : {1.f, -1.f}) {
        Ref<ZDECar> car = Furnish<ZDECar>("LivingCar", "Car", {57, 0.5f});
        car->randomDirection = false;
        const float edge = facing > 0 ? car->GetCameraLeft() : car->GetCameraRight();
        car->SetWorldPositionX(edge);
        car->SetScale({facing, 1});
        car->Tap();
        Step(60);
        EXPECT_GT(facing * (car->WorldPositionX() - edge), 1);
        DestroyNow(&car->Owner());
    }
}

TEST_F(MovingToys, AFingerStopsADrivingCar) {
    Ref<ZDECar> car = Furnish<ZDECar>("LivingCar", "Car", {57, 0.5f});
    car->randomDirection = false;
    car->speed = 1;
    car->damp = 0;
    car->Tap();
    Step(30);
    const Vec2 finger = car->Draggable()->Physics()->DraggableCollider()->Bounds().center;
    Touch(FingerAction::Down, finger);
    const Vec2 place = car->WorldPosition();
    Step(60);
    EXPECT_EQ(car->WorldPosition(), place);
    Touch(FingerAction::Up, finger), Step(30);
    EXPECT_NE(car->WorldPosition(), place) << "a tap does not start it again";
}

TEST_F(MovingToys, BallsSwingInTurnUntilTheNextTapThatCounts) {
    Ref<ZDEMovingBalls> toy = Furnish<ZDEMovingBalls>("LivingCradle", "Cradle", {57, 4});
    auto angle = [](const Ref<SpriteRenderer>& ball) { return ShortestTurn(0, ball->Place().Angles().z); };
    Tap({56.7f, 4.5f});
    Tap({56.7f, 4.5f});  // too soon
    Step(14);
    EXPECT_NEAR(angle(toy->firstBall), -45, 3);
    Step(36);
    EXPECT_NEAR(angle(toy->endBall), 45, 3);
    EXPECT_EQ(angle(toy->firstBall), 0);
    Step(30);
    Tap({56.7f, 4.5f});
    Step(40);
    EXPECT_FALSE(toy->firstBallMoving || toy->endBallMoving);

    Step(30);
    toy->endBall = nullptr;  // a part that the designer left out
    Tap({57.3f, 4.5f});
    EXPECT_TRUE(toy->endBallMoving);
    Step(50);
    EXPECT_LT(angle(toy->firstBall), -20);
}

TEST_F(MovingToys, AnArmReachesForItsTargetAndNeverGetsAnAngleThatIsNoNumber) {
    SceneObject &shoulder = SceneObject::Create("Shoulder"), &target = SceneObject::Create("Target");
    Transform& tip = Child(Child(shoulder, "Elbow", {1, 0}).Owner(), "Tip", {1, 0});
    target.Add<ZDIdentifier>().ID = 1;
    auto& arm = shoulder.Add<ZDEInverseKinematic>();
    arm.RtargetPos.SetTarget(&target);
    arm.toggleIK = true;
    for (auto [length, invert, at, reached] : {std::tuple{1.f, false, Vec2{1, 1}, Vec2{1, 1}},
                                               {1.f, true, {-0.5f, 1}, {-0.5f, 1}},
                                               {1.f, false, {0, 3}, {0, 2}},
                                               {0.f, false, {0, 0}, {0, 2}}}) {
        arm.d1 = arm.d2 = length;
        arm.invert = invert;
        target.Place().SetPosition({at, 0});
        arm.MoveBones();
        EXPECT_LT((Vec2(tip.WorldPosition()) - reached).Length(), 0.01f);
        EXPECT_EQ(arm.theta2 < 0, invert);
        EXPECT_EQ(arm.outOfRange, at != reached);
    }
}

TEST_F(MovingToys, ALineFollowsForTheTimeAskedAlsoAfterARestart) {
    Furnish("LivingDuck", "Duck", {57, 1});
    Restart();
    Ref<ZDELineFollow> duck = Named<ZDELineFollow>("Duck");
    auto follows = [&](int frames) {
        Step(frames);
        duck->SetWorldPositionX(duck->WorldPositionX() + 1);
        Step(2);
        const std::vector<Vec3>& ends = Named<LineRenderer>("String")->points;
        return ends.at(0) == Named<Transform>("Tail")->WorldPosition() &&
               ends.at(1) == Named<Transform>("Breast")->WorldPosition();
    };
    EXPECT_TRUE(follows(100));
    duck->FollowLine(0.5f);
    EXPECT_TRUE(follows(20));
    EXPECT_FALSE(follows(20));
    duck->FollowLine(0);
    duck->StopFollow();
    EXPECT_FALSE(follows(0));
}

TEST_F(MovingToys, RegionsPushLooseThingsOutAndBrakeFlyingOnes) {
    Ref<ZDDraggableObject> left = Put("LivingCar", {53.9f, 1}), right = Put("LivingCar", {55, 1});
    Ref<ZDDraggableObject> held = Put("LivingCar", {50, 1});
    Socket("Chest", "Living\\ToyChest", {54.5f, 1})->Receive(held);
    float heldAt = held->WorldPositionX();
    Region<ZDERepelObject>({{52, 0}, {56, 0}, {56, 2}, {52, 2}});
    Step(30);
    EXPECT_NEAR(left->WorldPositionX(), 51.3f, 0.3f);
    EXPECT_NEAR(right->WorldPositionX(), 56.7f, 0.3f);
    EXPECT_EQ(held->WorldPositionX(), heldAt);

    Region<ZDLimitsEffector>({{60, 3}, {64, 3}, {64, 9}, {60, 9}});
    SceneObject& stone = SceneObject::Create("Stone");
    stone.Place().SetPosition({61, 8});
    stone.Add<BoxCollider>();
    stone.Add<Body>().SetVelocity({5, 0});
    for (float speed : {2.f, 0.8f}) {
        Step();
        EXPECT_NEAR(stone.Get<Body>()->Velocity().x, speed, 0.01f);
    }
}
