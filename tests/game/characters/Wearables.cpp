#include "engine/render/Sprite.h"
#include "engine/render/order/SortingGroup.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "tests/game/characters/DressingRoom.h"

namespace {
using Body = CharacterSocketData;
using Wearables = DressingRoom;

TEST_F(Wearables, WhatIsOnTheHeadDecidesAboutHairWigAndMouth) {
    struct Case {
        const char *wig, *mask, *hat;
        bool fullHair, backHair, wigShows, mouth;
    };
    for (Case each : {Case{nullptr, nullptr, "Cap", false, true, false, true},
                      {nullptr, nullptr, "Turban", false, false, false, true},
                      {nullptr, nullptr, "Tiara", true, true, true, true},
                      {"SpikyWig", nullptr, nullptr, false, false, true, true},
                      {"SpikyWig", nullptr, "Tiara", true, true, false, true},
                      {"PlaitExtension", nullptr, "Cap", false, true, true, true},
                      {nullptr, "HeroMask", nullptr, true, true, true, true},
                      {nullptr, "GhostHood", "Tiara", false, true, false, false},
                      {"SpikyWig", "FoxMask", nullptr, false, false, true, false}}) {
        Ref<ZDECharacterController> doll = Doll("Isa");
        const Body& body = doll->socketData;
        const CharacterVisualData& look = doll->visualData;
        for (auto [socket, item] : {std::pair{body.wig, each.wig}, {body.mask, each.mask}, {body.hat, each.hat}})
            if (item) Wear(socket, item);
        SCOPED_TRACE(std::string(each.wig ?: "") + (each.mask ?: "") + (each.hat ?: ""));
        EXPECT_EQ(look.hairRenderer->sprite == look.hairSprite, each.fullHair);
        EXPECT_EQ(look.hairRenderer2->IsEnabled(), each.backHair);
        EXPECT_EQ(body.wig->Active(), each.wigShows);
        EXPECT_EQ(body.mouth->Active(), each.mouth);

        for (ZDSocket* socket : {body.hat, body.mask, body.wig}) socket->DiscardAll();
        EXPECT_TRUE(look.hairRenderer->sprite == look.hairSprite && look.hairRenderer2->IsEnabled());
        EXPECT_TRUE(body.wig->Active() && body.mouth->Active());
    }
}

TEST_F(Wearables, AWigHeldUnderACrownStaysOverItsSocketWithoutAPreview) {
    Ref<ZDECharacterController> doll = Doll("KingArno");
    Ref<ZDDraggableObject> wig = Put("SpikyWig", {62, 1});
    HoldAt(*wig, doll->socketData.wig->WorldPosition());
    for (int frame = 0; frame < 4; ++frame, Step()) EXPECT_EQ(wig->CurrentSocketParent(), doll->socketData.wig);
    EXPECT_EQ(PreviewCount(), 0);
    EXPECT_EQ(Alpha(*wig), 0.4f);
}

TEST_F(Wearables, AMaskPushesGlassesOffAndKeepsThemOff) {
    Ref<ZDECharacterController> doll = Doll("GrannyMei");
    ZDSocket& eyes = *doll->socketData.glasses;
    Ref<ZDDraggableObject> glasses = eyes.FirstChild(), mask = Wear(doll->socketData.mask, "HeroMask");
    Step(90);
    glasses->SetWorldPosition({60, 1});
    Carry(*glasses, eyes.WorldPosition());
    EXPECT_EQ(eyes.Count(), 0);
    Carry(*mask, {50, 1});
    Step(90);
    Carry(*glasses, eyes.WorldPosition());
    EXPECT_EQ(eyes.FirstChild(), glasses);
}

TEST_F(Wearables, AnExtensionTakesTheHairsColourAndComesOffByItsBow) {
    Ref<ZDECharacterController> doll = Doll("Ben");
    ZDSocket& head = *doll->socketData.wig;
    Ref<ZDDraggableObject> plait = Put("PlaitExtension", {62, 1.5f});
    SpriteRenderer& picture = *plait->Sprites()->MainSprite();
    Color own = picture.color;
    Carry(*plait, head.WorldPosition());
    EXPECT_EQ(picture.color, doll->visualData.hairRenderer->color);
    EXPECT_EQ(head.SortingOrder(), 50);
    PickUp(picture.Place().Child("sprite_decor")->WorldPosition());
    MoveTo(*plait, {62, 5});
    EXPECT_EQ(head.Count(), 0);
    EXPECT_EQ(picture.color, own);
    EXPECT_EQ(head.SortingOrder(), 250);
}

TEST_F(Wearables, AnExtensionIsPulledOutFromUnderAHat) {
    Ref<ZDECharacterController> doll = Doll("DollGirl");
    Ref<ZDDraggableObject> plait = Wear(doll->socketData.wig, "PlaitExtension");
    Wear(doll->socketData.hat, "Beanie");
    Step();
    PickUp(plait->Sprites()->Place().Child("sprite_decor")->WorldPosition());
    MoveTo(*plait, {62, 3});
    EXPECT_NEAR(plait->WorldPositionX(), 62, 0.35f);  // it comes to the finger that pulled at its bow
}

TEST_F(Wearables, AnOutfitShowsOneDrawingAtItsWearersSizeOrDoesNotFit) {
    struct Case {
        const char *doll, *outfit, *standing, *sitting;
        float scale;
    };
    for (Case each : {Case{"DollWoman", "Hoodie", "hoodie-adult-stand", "hoodie-adult-sit", 0.93f},
                      {"DollTeenBoy", "Hoodie", "hoodie-adult-stand", "hoodie-adult-sit", 0.76f},
                      {"DollGirl", "Hoodie", "hoodie-child-stand", "hoodie-child-sit", 1},
                      {"DollBabyBoy", "RomperFrog", "romper-frog-baby", "romper-frog-baby", 1},
                      {"DollBabyBoy", "Hoodie", "hoodie-folded", "hoodie-folded", 1},
                      {"DollMan", "RomperFrog", "romper-frog-folded", "romper-frog-folded", 1}}) {
        SCOPED_TRACE(each.doll);
        Ref<ZDECharacterController> doll = Doll(each.doll);
        Ref<ZDDraggableObject> outfit = Put(each.outfit, {62, 1});
        auto shown = [&] {
            std::string names;
            for (const Ref<SpriteRenderer>& part : Previews::AllRenderers(outfit->Owner()))
                if (part->sprite && part->Owner().IsActiveInHierarchy()) names += part->sprite->Text();
            return names;
        };
        Carry(*outfit, doll->WorldPosition());
        EXPECT_EQ(shown(), each.standing);
        doll->ChangeState(CharState::Sleeping);
        doll->ChangeState(CharState::Sitting);
        EXPECT_EQ(shown(), each.sitting);
        EXPECT_EQ(outfit->Sprites()->Scale().x, each.scale);

        doll->socketData.outfit->DiscardAll();  // while it is still being scaled
        Step(20);
        EXPECT_TRUE(shown().ends_with("folded"));
        EXPECT_EQ(outfit->Sprites()->Scale().x, 1);
        DestroyNow(&outfit->Owner());
        DestroyNow(&doll->Owner());
    }
}

// It is flat, and a small child hits it all the same.
TEST_F(Wearables, AFoldedOutfitIsTakenAsEasilyWhereverItLies) {
    Ref<ZDECharacterController> doll = Doll("DollWoman");
    Ref<ZDDraggableObject> outfit = Put("Hoodie", {62, 1});
    auto height = [&] { return outfit->Physics()->DraggableCollider()->Bounds().Size().y; };
    const float atFirst = height();
    Carry(*outfit, {60, 1});
    EXPECT_NEAR(height(), atFirst, 0.1f);
    Carry(*outfit, doll->socketData.outfit->WorldPosition());
    ASSERT_EQ(doll->socketData.outfit->FirstChild(), outfit);
    doll->socketData.outfit->DiscardAll();
    Step(60);
    EXPECT_NEAR(height(), atFirst, 0.1f);
}

TEST_F(Wearables, APileOfClothesIsNotPutOn) {
    Ref<ZDECharacterController> doll = Doll("DollMan");
    auto pile = [](SceneObject& object) { object.Add<ZDEStackable>().ID = "clothes"; };
    Ref<ZDDraggableObject> bottom = Put("Hoodie", {62, 1}, pile), top = Put("Stripes", {60, 1}, pile);
    EXPECT_FALSE(bottom->socketIgnoreInterogations.Invoke(doll->socketData.outfit));
    ASSERT_TRUE(top->Owner().Get<ZDEStackable>()->AddToStackParent(bottom->Owner().Get<ZDEStackable>(), nullptr));
    EXPECT_TRUE(bottom->socketIgnoreInterogations.Invoke(doll->socketData.outfit));
}

TEST_F(Wearables, ShoesGoBehindAGownAndInFrontOfTrousers) {
    Ref<ZDECharacterController> doll = Doll("Sam");
    Ref<ZDDraggableObject> shoes = doll->socketData.shoes->FirstChild();
    EXPECT_EQ(shoes->SortingOrder(), 60);
    Wear(doll->socketData.outfit, "Ballgown");
    EXPECT_EQ(shoes->SortingOrder(), 40);
}

TEST_F(Wearables, TheOffsetsOfAPositionHandlerDoNotAddUp) {
    Ref<ZDECharacterController> doll = Doll("Pia");
    Transform& foot =
        Wear(doll->socketData.shoes, "ClownShoes")->Owner().Get<ZDEShoes>()->shoesStates.LeftRenderer->Place();
    for (int i = 0; i < 3; ++i, Step(2)) doll->ChangeToSit();
    EXPECT_NEAR(foot.Angles().z, 56 + 20, 0.1f);
    doll->ChangeState(CharState::Sleeping);
    doll->ChangeToStanding();
    Step(2);
    EXPECT_NEAR(foot.Angles().z, 0, 0.1f);
}

TEST_F(Wearables, AFingerDressesAndUndressesEveryMannequin) {
    for (auto [blueprint, clothes] :
         {std::pair{"MannequinAdult", "Hoodie"}, {"MannequinChild", "Hoodie"}, {"MannequinBaby", "RomperFrog"}}) {
        Ref<ZDECharacterMannequin> mannequin = Put<ZDECharacterMannequin>(blueprint, {55, 1});
        const Body& body = mannequin->socketData;
        std::vector<std::pair<Ref<ZDSocket>, const char*>> items{
            {body.outfit, clothes}, {body.shoes, "Sneakers"}, {body.wig, "SpikyWig"}, {body.gloveLeft, "Mittens"}};
        for (auto [socket, name] : items) Carry(*Put(name, {62, 1}), socket->WorldPosition());
        for (auto [socket, name] : items) {
            SCOPED_TRACE(std::string(blueprint) + name);
            Ref<ZDDraggableObject> item = socket->FirstChild();
            ASSERT_TRUE(item);
            Carry(*item, {50, 1});
            EXPECT_EQ(socket->Count(), 0);
            EXPECT_EQ(item->Place().WorldScale(), (Vec3{1, 1, 1}));
            DestroyNow(&item->Owner());
        }
        DestroyNow(&mannequin->Owner());
    }
}

TEST_F(Wearables, GlovesTakeTheSizeAndTheTurnOfTheHand) {
    struct Case {
        const char* doll;
        float size, seated;
    };
    for (Case each : {Case{"DollMan", 1, -67.8f},
                      {"DollWoman", 0.93f, -67.8f},
                      {"DollTeenGirl", 0.67f, -67.8f},
                      {"DollBoy", 0.55f, -57.2f},
                      {"DollBabyGirl", 0.53f, -4.53f}}) {
        SCOPED_TRACE(each.doll);
        Ref<ZDECharacterController> doll = Doll(each.doll);
        Ref<ZDDraggableObject> left = Wear(doll->socketData.gloveLeft, "Mittens"),
                               right = doll->socketData.gloveRight->FirstChild();
        doll->ChangeToSit();
        doll->ChangeToSit();
        EXPECT_EQ(left->Scale(), (Vec2{-each.size, each.size}));
        EXPECT_EQ(right->Scale(), (Vec2{each.size, each.size}));
        EXPECT_NEAR(right->LocalRotation(), 360 + each.seated, 0.01f);
    }
}

TEST_F(Wearables, APairFillsAndFreesBothHandsFromEitherSide) {
    Ref<ZDECharacterController> doll = Doll("Sam");
    const Body& body = doll->socketData;
    Ref<ZDDraggableObject> pair = Put("BoxingGloves", {62, 1});
    for (ZDSocket* putOn : {body.gloveLeft, body.gloveRight})
        for (ZDSocket* pulledOff : {body.gloveLeft, body.gloveRight}) {
            SCOPED_TRACE(putOn->Owner().name + pulledOff->Owner().name);
            Carry(*pair, putOn->WorldPosition());
            Ref<ZDDraggableObject> copy = body.gloveRight->FirstChild();
            ASSERT_EQ(body.gloveLeft->FirstChild(), pair);
            ASSERT_TRUE(copy);
            EXPECT_EQ(body.leftHand->maxAcceptedItems + body.rightHand->maxAcceptedItems, 0);

            PickUp(pulledOff->WorldPosition());
            Touch(FingerAction::Up, MoveTo(*pair, {62, 1}));
            Step(30);
            EXPECT_NEAR(pair->WorldPositionX(), 62, 0.01f);
            EXPECT_FALSE(copy);
            EXPECT_EQ(body.gloveLeft->Count() + body.gloveRight->Count(), 0);
            EXPECT_EQ(body.leftHand->maxAcceptedItems + body.rightHand->maxAcceptedItems, 4);
        }
}
}
