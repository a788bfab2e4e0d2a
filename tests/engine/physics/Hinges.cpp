#include <cmath>
#include <gtest/gtest.h>
#include "engine/physics/Body.h"
#include "engine/physics/HingeJoint.h"
#include "engine/scene/frame/Phases.h"
#include "tests/engine/physics/Room.h"

namespace engine::tests {

namespace {

/// Hangs from its origin, with its weight one unit below.
struct Pendulum {
    Room room;
    BoxCollider& weight = room.Box({340, 6});
    Body& body = weight.Owner().Add<Body>();
    HingeJoint& hinge = weight.Owner().Add<HingeJoint>();

    Pendulum() {
        weight.SetOffset({0, -1});
        hinge.autoConfigureConnectedAnchor = true;
    }
    void Step(int steps) {
        while (steps-- > 0) Phases::Simulate();
    }
    float Angle() const { return std::remainder(body.Place().Angles().z, 360.f); }
    float Distance(Vec2 from) const { return (Vec2(body.Place().WorldPosition()) - from).Length(); }
};

}

TEST(Hinges, TurnedByHandItSwingsBackAndComesToRest) {
    for (bool isKinematic : {true, false}) {
        SCOPED_TRACE(isKinematic ? "held as a kinematic body" : "held outside the simulation");
        Pendulum p;
        p.body.SetLinearDrag(2);
        p.Step(2);
        if (isKinematic) p.body.SetBodyType(BodyType::Kinematic);
        else p.body.SetSimulated(false);
        p.body.Place().SetAngles({0, 0, -40});
        p.Step(20);
        EXPECT_NEAR(p.Angle(), -40, 0.01);

        p.body.SetBodyType(BodyType::Dynamic);
        p.body.SetSimulated(true);
        p.Step(65);
        EXPECT_GT(p.Angle(), 10);
        p.Step(600);
        EXPECT_NEAR(p.Angle(), 0, 1);
        EXPECT_EQ(p.body.AngularVelocity(), 0);
        EXPECT_LT(p.Distance({340, 6}), 0.01f);
    }
}

TEST(Hinges, MotorTurnsItAsFarAsTheLimit) {
    Pendulum p;
    p.Step(60);  // it sleeps
    p.hinge.useMotor = p.hinge.useLimits = true;
    p.hinge.motorSpeed = 60;
    p.hinge.maxMotorTorque = 1000;
    p.hinge.upperAngle = 45;
    p.Step(30);
    EXPECT_NEAR(p.Angle(), 30, 1);
    p.Step(60);
    EXPECT_NEAR(p.Angle(), 45, 2.5);
}

TEST(Hinges, FollowsItsConnectedBodyAndFallsWhenSwitchedOff) {
    Pendulum p;
    auto& crane = p.room.Object({338, 6}).Add<Body>();
    crane.SetBodyType(BodyType::Kinematic);
    crane.SetVelocity({0, 1});
    p.hinge.connectedBody = &crane;
    p.Step(60);
    EXPECT_LT(p.Distance({340, 7}), 0.05f);

    p.hinge.SetEnabled(false);
    p.Step(60);
    EXPECT_LT(p.body.Place().WorldPosition().y, 4);
}

}
