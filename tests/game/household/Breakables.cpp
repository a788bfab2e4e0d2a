#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/cleaning/ZDEBreaker.h"
#include "game/household/cleaning/ZDEBroom.h"
#include "game/household/drinks/ZDECup.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

using enum ZDEBreaker::BreakStatus;

class Breakables : public Playroom {
protected:
    Complaints complaints;

    void TearDown() override {
        EXPECT_EQ(complaints.text, "");
        Playroom::TearDown();
    }

    ZDEBreaker& SleepingCup(float x) {
        ZDDraggableObject& thing = SleepingThing("Cup", x, 1, {1, 0.5f}, floor);
        thing.Physics()->SetKinematic(true);
        auto& breaker = thing.Owner().Add<ZDEBreaker>();
        SceneObject& pieces = SceneObject::Create("Pieces", &thing.Sprites()->Owner());
        pieces.Add<SpriteRenderer>();
        breaker.breakObj = &pieces.Place();
        breaker.liquidSprite = &SceneObject::Create("Puddle", &pieces).Add<SpriteRenderer>();
        return breaker;
    }
    ZDEBreaker& Woken(ZDEBreaker& cup) {
        cup.SetActive(true);
        Step();
        return cup;
    }
    ZDDraggableObject& SpoonIn(ZDEBreaker& cup) {
        ZDSocket& inside = SleepingSocket("Inside", {cup.WorldPositionX(), 1.5f});
        inside.Place().SetParent(&cup.Place());
        inside.SetActive(true);
        Woken(cup);
        ZDDraggableObject& spoon = Thing("Spoon", 30, 1);
        ZDSocketTag tag(inside.socketTag, {});
        EXPECT_TRUE(inside.Receive(&spoon, &tag));
        return spoon;
    }
    static bool IsWhole(ZDEBreaker& cup) {
        SpriteRenderer& picture = *cup.Draggable()->Sprites()->Owner().Get<SpriteRenderer>();
        return cup.Status() == None && picture.IsEnabled() && picture.color.a == 1 &&
               !cup.breakObj->Owner().IsActive() && cup.Draggable()->Physics()->Simulated();
    }
};

TEST_F(Breakables, OnlyAHighFallOntoTheFloorBreaks) {
    Shelf("Table", 33, 36, 1.5f);
    const struct {
        float x, y;
        bool breaks;
    } cases[] = {{24, 5.05f, true}, {28, 4.95f, false}, {34.5f, 8, false}};
    for (auto [x, y, breaks] : cases) {
        ZDEBreaker& cup = Woken(SleepingCup(x));
        Heard broke(cup.OnBreak);
        Carry({x, 1.25f}, {x, y + 0.25f});
        EXPECT_EQ(broke.count, breaks ? 1 : 0) << x;
    }
}

TEST_F(Breakables, ComesBackWholeWheneverItIsClearedAway) {
    ZDEBreaker& cup = Woken(SleepingCup(25));
    for (int frames : {0, 60, 125, 140}) {  // at once, as it lies, while it fades, and by itself
        cup.Break();
        ASSERT_EQ(cup.Status(), Broken);
        Step(frames);
        if (frames < 140) ZDSharing::Instance().onBeforeSave.Raise();
        ZDPoolManager::Instance()->BeforeSave();  // brings it home at once
        EXPECT_TRUE(IsWhole(cup)) << frames;
        Step(240);
        EXPECT_TRUE(IsWhole(cup)) << frames;
    }
}

TEST_F(Breakables, SpillsAsMuchAsItHeld) {
    for (float level : {0.4f, 0.f}) {
        ZDEBreaker& cup = SleepingCup(25 + 10 * level);
        auto& drink = cup.Owner().Add<ZDECup>();
        drink.waterSocket = &SleepingSocket("Rim", {25, 1.5f});
        drink.waterSocket->Place().SetParent(&cup.Place());
        drink.waterSocket->SetActive(true);
        drink.color = {1, 0, 0, 1}, drink.scale = level;
        Woken(cup).Break();
        EXPECT_EQ(cup.liquidSprite->IsEnabled(), level > 0);
        EXPECT_EQ(cup.liquidSprite->Place().Scale().x, level);
        EXPECT_EQ(cup.liquidSprite->color.g, 0);
    }
}

TEST_F(Breakables, WhatItHoldsKeepsItWholeOrFallsOut) {
    ZDEBreaker& cup = SleepingCup(25);
    ZDDraggableObject& spoon = SpoonIn(cup);
    cup.Break();
    EXPECT_TRUE(IsWhole(cup));
    cup.discardSocketContent = true;
    cup.Break();
    EXPECT_EQ(cup.Status(), Broken);
    EXPECT_FALSE(spoon.HaveASocketParent());
}

TEST_F(Breakables, AFallIsRememberedUntilTheCupIsEmpty) {
    ZDEBreaker& cup = SleepingCup(25);
    ZDDraggableObject& spoon = SpoonIn(cup);
    Carry({25, 1.25f}, {25, 6.5f});
    Step(120);
    ASSERT_TRUE(cup.Status() == WillBreak);
    cup.Owner().Below<ZDSocket>()->Discard(&spoon);
    Heard broke(cup.OnBreak);
    Carry(cup.WorldPosition() + Vec2{0, 0.25f}, {27, 2});
    EXPECT_EQ(broke.count, 1);
}

TEST_F(Breakables, APileBreaksWithItsBottomAndCanBePiledAgain) {
    std::vector<ZDEStackable*> plates;
    for (float x : {24, 27, 30}) {
        ZDEBreaker& plate = SleepingCup(x);
        plates.emplace_back(&plate.Owner().Add<ZDEStackable>())->ID = "plate";
        Woken(plate);
    }
    for (int round = 0; round < 2; ++round) {
        for (int i : {1, 2}) ASSERT_TRUE(plates[i]->AddToStackParent(plates[0], nullptr)) << round;
        Step();
        plates[0]->Owner().Get<ZDEBreaker>()->Break();
        Step();
        for (ZDEStackable* plate : plates) {
            EXPECT_EQ(plate->Owner().Get<ZDEBreaker>()->Status(), Broken);
            EXPECT_FALSE(plate->Draggable()->Physics()->Simulated());
        }
        Step(400);
    }
}

TEST_F(Breakables, TheBroomSweepsPiecesAndSwingsOut) {
    ZDEBreaker &bare = Woken(SleepingCup(26)), &covered = Woken(SleepingCup(28));
    bare.destroyTime = covered.destroyTime = 60;
    bare.Break(), covered.Break();
    ZDEBreaker& cover = Woken(SleepingCup(28));
    ZDDraggableObject& stick = SleepingThing("Broom", 31, 1, {1, 2}, floor);
    stick.Physics()->SetKinematic(true);
    auto& broom = stick.Owner().Add<ZDEBroom>();
    broom.offsetY = 0.25f;
    stick.SetActive(true);
    Step();

    Press({31, 2});
    Step(18);
    Move({31, 2}, {24, 2});
    EXPECT_EQ(bare.Status(), None);
    EXPECT_EQ(covered.Status(), Broken);
    EXPECT_TRUE(IsWhole(cover));
    Step(20);
    EXPECT_NE(broom.WorldRotation(), 0);
    Step(45);  // the swing that was running, and one more
    EXPECT_EQ(broom.WorldRotation(), 0);
}
