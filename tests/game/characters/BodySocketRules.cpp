#include "engine/render/Material.h"
#include "game/characters/rules/ZDECharacterOffset.h"
#include "game/characters/rules/ZDECharacterReceiveLimiter.h"
#include "game/characters/rules/ZDECharacterSocketLimiter.h"
#include "game/characters/rules/ZDEOnReceiveDisableHands.h"
#include "game/characters/rules/ZDERotateDraggableWithHand.h"
#include "game/characters/rules/ZDEShadingCharacters.h"
#include "game/core/sockets/ZDHovering.h"
#include "tests/game/characters/DressingRoom.h"

namespace {
class BodySocketRules : public DressingRoom {
public:
    Ref<ZDECharacterController> doll;
    bool wasPlainInSave = false;

    /// A bag for either hand.
    template <class Rule> static Ref<ZDDraggableObject> HandThing(void (*fill)(Rule&) = nullptr) {
        return Put("FoxBag", {62, 1}, [&](SceneObject& object) {
            object.Get<ZDDraggableObject>()->socketTags = {{{"Default\\CharLeftHand"}, {}},
                                                           {{"Default\\CharRightHand"}, {}, 10}};
            Rule& rule = object.Add<Rule>();
            if (fill) fill(rule);
        });
    }
    bool HandsWork() const { return !doll->socketData.rightHand->Collider()->IsLocked(); }
    bool IsShaded() const { return doll->visualData.bodyRenderer->sharedMaterial; }
    void LookAtSave() { wasPlainInSave = HandsWork() && !IsShaded(); }
    void Save() {
        ZDSharing::Instance().onBeforeSave.AddOnce(this, &BodySocketRules::LookAtSave);
        ZDSharing::Instance().Save();
    }
};

TEST_F(BodySocketRules, AThingSitsAtTheHeightForItsHolder) {
    Ref<ZDDraggableObject> bag = HandThing<ZDECharacterOffset>([](ZDECharacterOffset& rule) {
        rule.adultLeftHand = -0.1f;
        rule.kidLeftHand = -0.2f;
        rule.kidRightHand = -0.3f;
    });
    Ref<ZDECharacterController> man = Doll("Sam", 52), boy = Doll("Ben", 57);
    for (auto [hand, height] : {std::pair{man->socketData.leftHand, -0.1f},
                                {boy->socketData.leftHand, -0.2f},
                                {boy->socketData.rightHand, -0.3f}}) {
        Carry(*bag, hand->WorldPosition());
        EXPECT_EQ(bag->LocalPositionY(), height);
    }
}

TEST_F(BodySocketRules, AThingTurnsWithTheRightHandOnly) {
    doll = Doll("Sam");
    Ref<ZDDraggableObject> flag = HandThing<ZDERotateDraggableWithHand>();
    doll->socketData.rightHand->Receive(flag);
    EXPECT_NEAR(flag->LocalRotation(), 10, 0.01f);
    doll->ChangeToSit();
    EXPECT_NEAR(flag->LocalRotation(), 370 - 67.8f, 0.01f);
    doll->socketData.leftHand->Receive(flag);
    doll->ChangeToSit();
    EXPECT_EQ(flag->LocalRotation(), 0);
}

TEST_F(BodySocketRules, AReceiveLimiterWaitsForEmptySocketsOrEmptiesThem) {
    doll = Doll("Sam");
    const CharacterSocketData& body = doll->socketData;
    Ref<ZDDraggableObject> bag = HandThing<ZDECharacterReceiveLimiter>([](ZDECharacterReceiveLimiter& rule) {
        rule.targetSocketTag = {"Default\\CharLeftHand"};
        rule.checkSocketTags = {{"Default\\CharShoes"}};
    });
    auto refuses = [&](ZDSocket* socket) { return bag->socketIgnoreInterogations.Invoke(socket); };
    EXPECT_TRUE(refuses(Put<ZDSocket>("StageSeat", {50, 3})));
    EXPECT_TRUE(refuses(body.leftHand));
    Carry(*bag, body.rightHand->WorldPosition());
    EXPECT_EQ(body.shoes->Count(), 0);
    EXPECT_FALSE(refuses(body.leftHand));
}

TEST_F(BodySocketRules, ASocketLimiterSwitchesOthersOffWhileItIsWorn) {
    doll = Doll("GrannyMei");
    const CharacterSocketData& body = doll->socketData;
    Ref<ZDDraggableObject> muff = HandThing<ZDECharacterSocketLimiter>([](ZDECharacterSocketLimiter& rule) {
        rule.placementSockets = {{"Default\\CharLeftHand"}};
        rule.disableSockets = {{"Default\\CharGlasses"}};
    });
    body.rightHand->Receive(muff);
    EXPECT_EQ(body.glasses->Count(), 1);
    body.leftHand->Receive(muff);
    EXPECT_TRUE(body.glasses->Count() == 0 && !body.glasses->Active());
    body.leftHand->DiscardAll();
    EXPECT_TRUE(body.glasses->Active());
}

TEST_F(BodySocketRules, HandsStayInAMuffWhenTheDollLeavesASeat) {
    doll = Doll("DollWoman");
    Ref<ZDSocket> seat = Put<ZDSocket>("DollPlace", {60, 3});
    Wear(doll->socketData.accesory, "Muff");
    auto sitDownAndGetUp = [&] {
        seat->Receive(doll->DraggableObject());
        Step(30);
        ASSERT_EQ(seat->Count(), 1);
        PickUp(doll->socketData.mouth->WorldPosition());  // by the face, because the muff covers the belly
        Step(18);
        Touch(FingerAction::Up, MoveTo(*doll->DraggableObject(), {55, 3}));
        Step(60);
        ASSERT_EQ(seat->Count(), 0);
    };
    sitDownAndGetUp();
    EXPECT_FALSE(HandsWork());
    doll->socketData.accesory->DiscardAll();
    sitDownAndGetUp();
    EXPECT_TRUE(HandsWork());
}

TEST_F(BodySocketRules, AHandOpensWhenNobodyNeedsItAnyMore) {
    doll = Doll("DollWoman");
    const CharacterSocketData& body = doll->socketData;
    Wear(body.gloveLeft, "BoxingGloves");
    Wear(body.accesory, "Newspaper");
    body.accesory->DiscardAll();
    Ref<ZDDraggableObject> bag = HandThing<ZDECharacterOffset>();
    EXPECT_FALSE(body.leftHand->Receive(bag));
    body.gloveLeft->DiscardAll();
    EXPECT_TRUE(body.leftHand->Receive(bag));
}

TEST_F(BodySocketRules, AHammockBlocksHandsExceptInTheSave) {
    doll = Doll("Sam");
    Ref<ZDSocket> hammock = Put<ZDSocket>("StageSeat", {60, 3}, [](SceneObject& seat) {
        seat.Add<ZDEOnReceiveDisableHands>().soc = seat.Get<ZDSocket>();
    });
    doll->socketData.rightHand->Receive(HandThing<ZDECharacterOffset>());
    hammock->Receive(doll->DraggableObject());
    EXPECT_EQ(doll->socketData.rightHand->Count(), 0);
    Save();
    EXPECT_TRUE(wasPlainInSave);
    EXPECT_FALSE(HandsWork());
    hammock->DiscardAll();
    EXPECT_TRUE(HandsWork());
}

TEST_F(BodySocketRules, ATentShadesItsDollButNotOnTheShelfOrInTheSave) {
    doll = Doll("KingArno");
    auto& shade = static_cast<Material&>(Assets::Create(TypeOf<Material>()));
    Assets::Finish(shade);
    Ref<ZDSocket> tent = Put<ZDSocket>("StageSeat", {60, 3},
                                       [&](SceneObject& seat) { seat.Add<ZDEShadingCharacters>().shader = &shade; });
    Ref<ZDDraggableObject> crown = doll->socketData.hat->FirstChild();
    auto crownComesOff = [&] {
        PickUp(Grip(*crown) + Vec2{0, 0.2f});
        return crown->isMoving;
    };
    tent->Receive(doll->DraggableObject());
    doll->VisibilityStatusChanged(false);
    EXPECT_FALSE(IsShaded());
    doll->VisibilityStatusChanged(true);
    EXPECT_TRUE(IsShaded());
    Save();
    EXPECT_TRUE(wasPlainInSave && IsShaded());
    EXPECT_FALSE(crownComesOff());
    Fingers::CancelAll();
    Step(2);

    tent->DiscardAll();
    EXPECT_FALSE(IsShaded());
    Step(60);
    EXPECT_TRUE(crownComesOff());
    EXPECT_FALSE(doll->socketData.outfit->FirstChild()->Physics()->DraggableCollider()->IsEnabled());
}
}

// The mouth of the one in front lies over the hand of the other, and is no place for a ball.
TEST_F(BodySocketRules, OneOfTwoWhoSitCloseTogetherTakesWhatIsBroughtBetweenThem) {
    Ref<ZDDraggableObject> ball = Put("LivingBall", {62, 1});
    Ref<ZDECharacterController> man = Doll("Sam", 55), girl = Doll("Mia", 57);
    man->ChangeToSit();
    girl->ChangeToSit();
    girl->Place().SetWorldPosition(man->Place().WorldPosition() + Vec3{1.5f, 0, 0});
    girl->DraggableObject()->SetSortingOrder(man->DraggableObject()->SortingOrder() + 1);
    Step(2);
    Vec2 from = man->socketData.leftHand->WorldPosition(), way = girl->socketData.rightHand->WorldPosition() - from;
    for (float share : {-0.3f, 0.f, 0.5f, 1.f, 1.3f}) {
        Carry(*ball, from + way * share + ball->WorldPosition() - Grip(*ball));
        EXPECT_TRUE(ball->HoldingSocket()) << share;
        if (Ref<ZDSocket> hand = ball->HoldingSocket()) hand->Discard(ball);
        ball->SetWorldPosition({62, 1});
        Step(30);
    }
}
