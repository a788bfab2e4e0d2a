#include "engine/render/Sprite.h"
#include "game/behaviours/adaptations/ZDEChangeStateInSocket.h"
#include "game/behaviours/adaptations/ZDEScaleInSocket.h"
#include "game/characters/hands/ZDEOnReceiveRotation.h"
#include "game/characters/rules/ZDEDraggableContentManager.h"
#include "game/characters/rules/ZDEDraggableTransformer.h"
#include "game/kit/Maths.h"
#include "tests/game/behaviours/FurnishedRoom.h"

/// What changes about a thing, and about its holder, while a socket holds it.
class HeldThings : public FurnishedRoom {
protected:
    static inline const SensitiveType LeftHand{"Default\\CharLeftHand"};

    static Ref<ZDECharacterController> Member(const char* name) {
        return Furnish<ZDECharacterController>(name, name, {55, 2});
    }
};

TEST_F(HeldThings, APoseIsUndoneWholeAfterARestartAndAfterBeingHidden) {
    Member("Mia")->socketData.leftHand->Receive(Furnish("LivingTeddy", "Teddy", {60, 1}));
    Vec2 posed = Named("Teddy")->Sprites()->LocalPosition();
    EXPECT_NE(posed, Vec2{});
    Restart();
    Ref<ZDDraggableObject> teddy = Named("Teddy");
    teddy->SetActive(false);
    teddy->SetActive(true);
    EXPECT_EQ(teddy->Sprites()->LocalPosition(), posed);
    EXPECT_EQ(teddy->Sprites()->Scale().x, 0.85f);
    Carry(*teddy, {62, 1});
    EXPECT_EQ(teddy->Sprites()->LocalPosition(), Vec2{});
    EXPECT_EQ(teddy->Sprites()->Scale().x, 1);
}

TEST_F(HeldThings, TheFirstPoseThatFitsDollAndPostureCounts) {
    Ref<SceneObject> usual, seated;
    Ref<ZDDraggableObject> ball = Put("LivingBall", {60, 1}, [&](SceneObject& object) {
        auto& poses = object.Add<ZDEDraggableTransformer>();
        poses.defaultGO = usual = &Child(object, "Usual", {}).Owner();
        seated = &Child(object, "Seated", {}).Owner();
        poses.transformators = {{.checkCharacterGender = true, .socketTag = LeftHand, .ignoreThisSocket = true},
                                {.checkCharacterState = true,
                                 .characterState = CharState::Sitting,
                                 .socketTag = LeftHand,
                                 .scale = 2,
                                 .go = seated},
                                {.socketTag = LeftHand, .scale = 3}};
    });
    Ref<ZDECharacterController> mia = Doll("Mia");
    EXPECT_TRUE(ball->socketIgnoreInterogations.Invoke(Doll("Ben", 50)->socketData.leftHand));
    EXPECT_FALSE(ball->socketIgnoreInterogations.Invoke(mia->socketData.leftHand));
    mia->socketData.leftHand->Receive(ball);
    EXPECT_EQ(ball->Sprites()->Scale().x, 3);
    mia->ChangeState(CharState::Sitting);
    EXPECT_EQ(ball->Sprites()->Scale().x, 2);
    EXPECT_TRUE(seated->IsActive() && !usual->IsActive());
    mia->ChangeState(CharState::Standing);
    mia->socketData.leftHand->Discard(ball);
    EXPECT_TRUE(usual->IsActive() && !seated->IsActive());
}

TEST_F(HeldThings, ScalePictureAndHiddenPartsChangeOnlyInListedSockets) {
    Ref<Sprite> usual = Assets::Load<Sprite>("living-ball"), held = Assets::Load<Sprite>("living-clock");
    Ref<ZDDraggableObject> ball = Put("LivingBall", {60, 1}, [&](SceneObject& object) {
        object.Add<ZDEScaleInSocket>().modules = {{LeftHand, 0.8f}, {LeftHand, 2}};
        object.Add<ZDEChangeStateInSocket>().states = {{LeftHand, usual}, {LeftHand, held}};
        object.Get<ZDEChangeStateInSocket>()->defaultSprite = usual;
        auto& hider = object.Add<ZDEDraggableContentManager>();
        hider.hideTags = ZDEDraggableContentManager::CharacterHat;
        hider.socketTags = {LeftHand};
        hider.showHiddenObjectsInMenu = true;
    });
    Ref<ZDECharacterController> doll = Doll("Nora");
    const CharacterSocketData& body = doll->socketData;
    auto looks = [&] {
        return std::tuple{ball->Sprites()->Scale().x, ball->Sprites()->MainSprite()->sprite == held,
                          body.hat->Active()};
    };
    body.rightHand->Receive(ball);
    EXPECT_EQ(looks(), std::tuple(1.f, false, true));
    body.leftHand->Receive(ball);
    EXPECT_EQ(looks(), std::tuple(0.8f, true, false));
    doll->OnBecameInvisible.Raise(doll);
    EXPECT_TRUE(body.hat->Active());
    doll->OnBecameVisible.Raise(doll);
    EXPECT_FALSE(body.hat->Active());

    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_TRUE(body.hat->Active());
    ZDSharing::Instance().onAfterSave.Raise();
    EXPECT_FALSE(body.hat->Active());

    body.leftHand->Discard(ball);
    EXPECT_EQ(looks(), std::tuple(1.f, false, true));
}

TEST_F(HeldThings, AParcelClosesTheOtherHandForAsLongAsItIsThere) {
    Ref<ZDECharacterController> doll = Member("Nora");
    Wear(doll->socketData.rightHand, "LivingBall");
    doll->socketData.leftHand->Receive(Furnish("LivingParcel", "Parcel", {60, 1}));
    EXPECT_EQ(doll->socketData.rightHand->Count(), 0);
    Restart();
    Ref<ZDSocket> other = Named<ZDECharacterController>("Nora")->socketData.rightHand;
    Ref<ZDDraggableObject> car = Put("LivingCar", {50, 1});
    EXPECT_TRUE(other->Collider()->IsLocked());
    EXPECT_FALSE(other->Receive(car));
    DestroyNow(&Named("Parcel")->Owner());
    Carry(*car, other->WorldPosition() - Vec2{0.4f, 0.3f});
    EXPECT_EQ(other->FirstChild(), car);
}

TEST_F(HeldThings, ARattleRocksAboutItsRestAngleAndHeedsWhoeverCarriesItsHolder) {
    Ref<ZDEOnReceiveRotation> rattle = Put<ZDEOnReceiveRotation>("LivingRattle", {60, 1});
    rattle->myAngle = 30;
    rattle->myDuration = 1;
    Ref<ZDECharacterController> baby = Doll("Mia", 51), adult = Doll("Nora");
    baby->socketData.leftHand->Receive(rattle->Draggable());
    for (auto [frames, angle] : {std::pair{31, 15.f}, {61, -15.f}, {61, 15.f}}) {
        Step(frames);
        EXPECT_NEAR(ShortestTurn(0, rattle->LocalRotation()), angle, 0.6f);
    }
    auto stopsWith = [&](const Ref<ZDECharacterController>& doll) {
        doll->OnBecameInvisible.Raise(doll);
        Step(2);
        bool stopped = !rattle->isRotating && rattle->LocalRotation() == 0;
        doll->OnBecameVisible.Raise(doll);
        EXPECT_TRUE(rattle->isRotating);
        return stopped;
    };
    ZDSocketTag inArms(LeftHand, {});
    adult->socketData.leftHand->Receive(baby->DraggableObject(), &inArms);
    EXPECT_TRUE(stopsWith(adult) && !stopsWith(baby));
    adult->socketData.leftHand->DiscardAll();
    EXPECT_TRUE(stopsWith(baby) && !stopsWith(adult));

    rattle->myEndDelay = 2;
    baby->socketData.leftHand->DiscardAll();
    Step(110);
    EXPECT_TRUE(rattle->isRotating);
    Step(20);
    EXPECT_FALSE(rattle->isRotating);
}
