#include "tests/game/characters/DressingRoom.h"

namespace {
using Body = CharacterSocketData;

struct Kind {
    Ref<ZDSocket> Body::*socket;
    const char *worn, *held;
    int previews = 1;
};
const Kind EveryKind[]{{&Body::outfit, "Stripes", "Hoodie"},
                       {&Body::shoes, "Sneakers", "RainBoots"},
                       {&Body::hat, "Beanie", "Cap"},
                       {&Body::wig, "RainbowWig", "SpikyWig"},
                       {&Body::mask, "HeroMask", "GhostHood"},
                       {&Body::glasses, "Sunglasses", "HeartGlasses"},
                       {&Body::neck, "Scarf", "Medal"},
                       {&Body::gloveLeft, "RubberGlove", "Mittens", 2},
                       {&Body::gloveRight, "RubberGlove", "FrogPuppet"}};

/// A finger holds one thing over the socket in which a doll wears another.
class Previewing : public DressingRoom {
protected:
    Ref<ZDECharacterController> doll;
    Ref<ZDSocket> socket;
    Ref<ZDDraggableObject> worn, held;
    Vec2 finger;

    /// For each kind: shows the preview, lets `interrupt` end it, and looks that nothing of it is left.
    void ForEveryKind(const std::function<void()>& interrupt) {
        for (const Kind& kind : EveryKind) {
            SCOPED_TRACE(kind.held);
            doll = Doll("DollWoman");
            socket = doll->socketData.*kind.socket;
            worn = Wear(socket, kind.worn);
            held = Put(kind.held, {62, 1});
            finger = HoldAt(*held, socket->WorldPosition());
            EXPECT_EQ(PreviewCount(), kind.previews);
            EXPECT_NEAR(Alpha(*held), 0.4f, 0.04f);
            EXPECT_EQ(Alpha(*worn), 0);

            interrupt();
            Step(10);
            EXPECT_EQ(PreviewCount(), 0);
            if (held) {
                EXPECT_EQ(Alpha(*held), 1);
            }
            if (worn) {
                EXPECT_EQ(Alpha(*worn), 1);
            }
            Fingers::CancelAll();
            Step(2);
            for (Component* each : std::initializer_list<Component*>{held, worn, doll})
                if (each) Destroy(&each->Owner());
            Step();
        }
    }
};

TEST_F(Previewing, LettingGoSwapsTheTwo) {
    ForEveryKind([&] {
        Touch(FingerAction::Up, finger);
        Step(90);
        EXPECT_EQ(socket->DraggablesList(), std::vector{held});
        EXPECT_EQ(held->LocalPosition(), Vec2{});
        EXPECT_TRUE(worn->DoNotHaveASocketParent());
        EXPECT_TRUE(worn->Physics()->DraggableCollider()->IsEnabled());
        EXPECT_EQ(worn->Place().WorldScale(), (Vec3{1, 1, 1}));
        float feet = worn->Physics()->SupportCollider()->Bounds().Min().y;
        EXPECT_TRUE(feet > -0.1f && feet < 2.1f) << feet;
    });
}

TEST_F(Previewing, EndsWhenTheFingerMovesOn) {
    ForEveryKind([&] {
        MoveTo(*held, {62, 5});
        EXPECT_EQ(socket->FirstChild(), worn);
    });
}
TEST_F(Previewing, EndsWhenTheWearerIsDestroyed) {
    ForEveryKind([&] { Destroy(&doll->Owner()); });
}
TEST_F(Previewing, EndsWhenTheWearerIsParked) {
    ForEveryKind([&] { doll->VisibilityStatusChanged(false); });
}
TEST_F(Previewing, EndsWhenTheWearerFallsAsleep) {
    ForEveryKind([&] { doll->ChangeState(CharState::Sleeping); });
}
TEST_F(Previewing, EndsWhenTheHeldThingIsDestroyed) {
    ForEveryKind([&] { Destroy(&held->Owner()); });
}
TEST_F(Previewing, EndsWhenAnotherFingerCarriesTheWearerOff) {
    ForEveryKind([&] {
        bool isLow = socket->WorldPositionY() < doll->WorldPositionY() + 0.5f || socket == doll->socketData.outfit;
        const Vec2 at = doll->WorldPosition() + Vec2{0, isLow ? 2.4f : -0.9f};
        Touch(FingerAction::Down, at, 1), Touch(FingerAction::Move, at + Vec2{0, 0.5f}, 1);
        ASSERT_TRUE(doll->DraggableObject()->isMoving);
        MoveTo(*doll->DraggableObject(), {50, 3}, 1);
    });
}

TEST_F(Previewing, WhatItHidesShowsAgainWhenTakenAway) {
    ForEveryKind([&] {
        socket->DiscardAll();
        Step(2);
        EXPECT_EQ(Alpha(*worn), 1);
        MoveTo(*held, {62, 5});
    });
}

TEST_F(Previewing, TwoThingsOverOneSocketAreRefusedUntilOneLeaves) {
    ForEveryKind([&] {
        Ref<ZDDraggableObject> rival = Put(held->Owner().name.substr(0, held->Owner().name.find('(')).c_str(), {50, 1});
        HoldAt(*rival, socket->WorldPosition(), 1);
        const Body& body = doll->socketData;
        const bool hasAnother = socket == body.gloveLeft || socket == body.gloveRight;  // her other hand takes one
        for (int frame = 0; frame < 3; ++frame, Step()) EXPECT_EQ(PreviewCount() > 0, hasAnother);
        MoveTo(*rival, {50, 5}, 1);
        EXPECT_GE(PreviewCount(), 1);
        EXPECT_EQ(Alpha(*rival), 1);
        Touch(FingerAction::Up, finger);
        EXPECT_EQ(socket->FirstChild(), held);
        Destroy(&rival->Owner());
    });
}
}
