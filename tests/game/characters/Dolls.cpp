#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/poses/ZDECharacterDataHolder.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sound/ZDAudioController.h"
#include "tests/game/Heard.h"
#include "tests/game/characters/DressingRoom.h"

namespace {
class Dolls : public DressingRoom {
public:
    Ref<ZDECharacterController> doll;
    std::vector<CharState> seen;
    int count = 0;

    void NotePosture(Object*) { seen.push_back(doll->charState()); }
    void NoteChange(CharState) { seen.push_back(doll->charState()); }
    void Count(Object*) { ++count; }
    void Tap(int framesAfter) {
        Vec2 at = doll->WorldPosition();
        Touch(FingerAction::Down, at);
        Touch(FingerAction::Up, at);
        Step(framesAfter);
    }
};
using enum CharState;

TEST_F(Dolls, PostureEventsSeeTheOldPostureAndThenTheNew) {
    doll = Doll("Sam");
    doll->OnSit.Add(this, &Dolls::NotePosture);
    doll->OnStateChanged.Add(this, &Dolls::NoteChange);
    doll->ChangeState(Sitting);
    doll->ChangeState(Sitting);
    EXPECT_EQ(seen, (std::vector{Standing, Sitting}));
    doll->ChangeToSit();
    EXPECT_EQ(seen.size(), 4u);
}

TEST_F(Dolls, SitOverABedAndSleepOnlyInIt) {
    doll = Doll("Ben");
    Ref<ZDSocket> bed = Put<ZDSocket>("StageBed", {60, 5});
    Vec2 finger = HoldAt(*doll->DraggableObject(), {60, 5});
    EXPECT_EQ(doll->charState(), Sitting);
    MoveTo(*doll->DraggableObject(), {55, 5});
    EXPECT_EQ(doll->charState(), Standing);
    MoveTo(*doll->DraggableObject(), {60, 5});
    Touch(FingerAction::Up, finger);
    EXPECT_EQ(doll->charState(), Sleeping);
    Step(60 * 10);  // long enough for a blink
    EXPECT_FALSE(doll->visualData.AreEyesOpen());
    EXPECT_FALSE(doll->SleepAudioController()->IsPlaying());
    Touch(FingerAction::Down, bed->WorldPosition());
    EXPECT_EQ(doll->charState(), Sleeping) << "a press wakes nobody";
    Touch(FingerAction::Move, bed->WorldPosition() + Vec2{0, 3});
    Step(10);
    EXPECT_EQ(doll->charState(), Standing);
    EXPECT_TRUE(doll->visualData.AreEyesOpen());
}

TEST_F(Dolls, StandUpWhenTheirBedThrowsThemOut) {
    doll = Doll("Ben");
    Ref<ZDSocket> bed = Put<ZDSocket>("StageBed", {60, 5});
    bed->Receive(doll->DraggableObject());
    bed->DiscardAll();
    Step(60);
    EXPECT_EQ(doll->charState(), Standing);
}

TEST_F(Dolls, StayInBedForAsLongAsTheirHeadIsInView) {
    doll = Doll("Ben");
    Put<ZDSocket>("StageBed", {60, 5});
    Carry(*doll->DraggableObject(), {60, 5});
    ASSERT_EQ(doll->charState(), Sleeping);
    Box head = doll->visualData.headRenderer->WorldBounds();
    Ref<ZDEVisibility> tracker = doll->Owner().Below<ZDEVisibility>();
    EXPECT_LE(tracker->WorldPositionX() - tracker->width / 2, head.Min().x + 0.1f);
    EXPECT_GE(tracker->WorldPositionX() + tracker->width / 2, head.Max().x - 0.1f);

    // Where it lay is watched from the shelf: it does not wake up because it would be seen if it stood there.
    float middle = tracker->WorldPositionX();
    doll->VisibilityStatusChanged(false);
    EXPECT_EQ(tracker->WorldPositionX(), middle);
}

TEST_F(Dolls, AreNotTakenOutOfAFingerToBeParked) {
    doll = Doll("Ben");
    Vec2 finger = HoldAt(*doll->DraggableObject(), {60, 5});
    doll->VisibilityStatusChanged(false);
    EXPECT_FALSE(doll->IsInMenu());
    Touch(FingerAction::Up, finger);
    doll->VisibilityStatusChanged(false);
    EXPECT_TRUE(doll->IsInMenu());
}

TEST_F(Dolls, SleepersDropSomeThingsAndKeepOthers) {
    struct Case {
        Ref<ZDSocket> CharacterSocketData::*socket;
        const char* item;
        bool stays;
    };
    using Body = CharacterSocketData;
    doll = Doll("DollGirl");
    for (Case each : {Case{&Body::hat, "Beanie", false},
                      {&Body::hat, "Nightcap", true},
                      {&Body::wig, "SpikyWig", false},
                      {&Body::mask, "FoxMask", false},
                      {&Body::glasses, "Sunglasses", false},
                      {&Body::neck, "Scarf", false},
                      {&Body::accesory, "FoxBag", false},
                      {&Body::outfit, "Hoodie", true},
                      {&Body::shoes, "Sneakers", true},
                      {&Body::gloveLeft, "Mittens", true}}) {
        SCOPED_TRACE(each.item);
        ZDSocket& socket = *(doll->socketData.*each.socket);
        Ref<ZDDraggableObject> item = Wear(&socket, each.item);
        doll->ChangeState(Sleeping);
        EXPECT_EQ(item->HaveASocketParent(), each.stays);
        EXPECT_FALSE(socket.Collider()->IsEnabled() && socket.Active());
        Step(90);
        doll->ChangeState(Standing);
        EXPECT_TRUE(socket.Collider()->IsEnabled());
        EXPECT_TRUE(item->Owner().IsActiveInHierarchy());
        EXPECT_EQ(Alpha(*item), 1);
        if (!each.stays) {
            EXPECT_TRUE(item->Physics()->DraggableCollider()->IsEnabled());
        }
        socket.DiscardAll();
    }
}

TEST_F(Dolls, ANightcapCanBePutOnASleeper) {
    doll = Doll("DollGirl");
    doll->ChangeState(Sleeping);
    const Vec2 face = doll->DraggableObject()->Physics()->DraggableCollider()->Bounds().center;
    for (auto [name, isWorn] : {std::pair{"Beanie", false}, {"Nightcap", true}}) {
        Ref<ZDDraggableObject> hat = Put(name, {50, 1});
        Step(30);
        Carry(*hat, face);
        EXPECT_EQ(doll->socketData.hat->FirstChild() == hat, isWorn) << name;
    }
}

TEST_F(Dolls, WhatASleeperDropsLiesSideBySide) {
    doll = Doll("DollGirl");
    const CharacterSocketData& body = doll->socketData;
    std::vector<Ref<ZDDraggableObject>> things{Wear(body.hat, "Beanie"), Wear(body.glasses, "Sunglasses"),
                                               Wear(body.neck, "Scarf"), Wear(body.accesory, "FoxBag")};
    doll->ChangeState(Sleeping);
    Step(180);
    std::vector<float> places;
    for (const Ref<ZDDraggableObject>& thing : things) places.push_back(thing->WorldPositionX());
    std::ranges::sort(places);
    for (size_t i = 1; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 1], 0.4f);
}

TEST_F(Dolls, EachSnoresInItsOwnVoiceAndOnlyBabiesKeepTheirMouth) {
    for (auto [blueprint, clip] : {std::pair{"Sam", "snore"}, {"Otto", "snore-baby"}, {"Pia", "snore-girl"}}) {
        doll = Doll(blueprint);
        doll->ChangeState(Sleeping);
        EXPECT_TRUE(doll->SleepAudioController()->IsPlaying());
        EXPECT_EQ(doll->SleepAudioController()->Source()->Clip()->Text(), clip);
        EXPECT_EQ(doll->socketData.mouth->Owner().Get<Collider>()->IsEnabled(),
                  doll->bodyType == CharacterBodyType::Baby);
    }
}

TEST_F(Dolls, AThirdTapDoesNotPairWithTheSecond) {
    doll = Doll("Sam");
    doll->OnDoubleClickEvent.Add(this, &Dolls::Count);
    Heard released(doll->OnPointerUpEvent);
    Tap(32);
    Tap(24);
    EXPECT_EQ(count, 0);
    Tap(4);
    Tap(30);
    EXPECT_EQ(count, 1);
    EXPECT_EQ(released.count, 4);
}

TEST_F(Dolls, ALongHoldComesOnceAndOnlyWithoutMoving) {
    doll = Doll("Sam");
    doll->OnHoldNotMovedEvent.Add(this, &Dolls::Count);
    Vec2 at = doll->WorldPosition();
    Touch(FingerAction::Down, at + Vec2{0.123f, 0.317f});
    Step(40);
    EXPECT_EQ(count, 0);
    Step(120);
    EXPECT_EQ(count, 1);
    Touch(FingerAction::Up, at);
    Step(60);
    HoldAt(*doll->DraggableObject(), {58, 3});
    Step(120);
    EXPECT_EQ(count, 1);
}

TEST_F(Dolls, OnlyTheBigOnesCarryABaby) {
    Ref<ZDDraggableObject> baby = Put("Otto", {50, 1});
    for (auto [blueprint, carries] : {std::pair{"Sam", true}, {"Zuri", true}, {"Ben", false}, {"Pia", false}}) {
        doll = Doll(blueprint);
        Carry(*baby, doll->socketData.leftHand->WorldPosition() + Vec2{0.3f, 0});
        EXPECT_EQ(doll->socketData.leftHand->FirstChild() == baby, carries) << blueprint;
        Carry(*baby, {50, 1});
        DestroyNow(&doll->Owner());
    }
    Ref<ZDECharacterMannequin> mannequin = Put<ZDECharacterMannequin>("MannequinAdult", {55, 1});
    Carry(*baby, mannequin->socketData.leftHand->WorldPosition());
    EXPECT_FALSE(baby->HaveASocketParent());
}

TEST_F(Dolls, FoodAtTheMouthIsNotTakenByAHandNorTheOtherWayRound) {
    for (const char* body : {"DollMan", "DollTeenGirl", "DollBoy", "DollBabyGirl"})
        for (CharState posture : {Standing, Sitting}) {
            SCOPED_TRACE(std::string(body) + (posture == Sitting ? ", seated" : ""));
            doll = Doll(body);
            doll->ChangeState(posture);
            Ref<ZDDraggableObject> apple = Put("Apple", {62, 1});
            Vec2 middle = apple->Physics()->boxOffset;
            HoldAt(*apple, {62, 3});
            for (ZDSocket* hand : {doll->socketData.leftHand, doll->socketData.rightHand}) {
                MoveTo(*apple, hand->WorldPosition() - middle);
                EXPECT_EQ(apple->CurrentSocketParent().Get(), hand);
            }
            Vec2 finger = MoveTo(*apple, doll->socketData.mouth->WorldPosition() - middle);
            EXPECT_TRUE(doll->socketData.mouth->GetHoverData(apple));
            Touch(FingerAction::Up, finger);
            DestroyNow(&apple->Owner());
            DestroyNow(&doll->Owner());
        }
}

TEST_F(Dolls, ABabyHoldsNoPetAndWhatCannotTravelIsMarked) {
    Ref<ZDDraggableObject> pet = Put("Carried", {50, 1}, [](SceneObject& object) { object.Add<ZDEPetController>(); });
    pet->socketTags = {{{"Default\\CharLeftHand"}, {}}};
    doll = Doll("Otto");
    EXPECT_TRUE(doll->socketData.leftHand->draggableIgnoreInterogations.Invoke(pet, {}));
    doll->socketData.leftHand->Receive(pet);
    EXPECT_FALSE(pet->HaveASocketParent());

    doll = Doll("Sam", 60);
    EXPECT_TRUE(doll->socketData.leftHand->Receive(pet));
    EXPECT_EQ(pet->Owner().hideFlags, 16);
    Ref<ZDDraggableObject> cap = Put("Cap", {50, 1}, [](SceneObject& object) { object.hideFlags = 16; });
    doll->socketData.hat->Receive(cap);
    EXPECT_EQ(cap->Owner().hideFlags, 0);
}

TEST_F(Dolls, BlinkUnlessTheirEyesAreHeld) {
    doll = Doll("Mia");
    auto framesClosed = [&](int frames) {
        int closed = 0;
        for (int i = 0; i < frames; ++i, Step()) closed += !doll->visualData.AreEyesOpen();
        return closed;
    };
    for (int i = 0; i < 5; ++i) doll->HideCharacter(), doll->ShowCharacter();  // starts no second cycle
    EXPECT_EQ(framesClosed(290), 0);
    EXPECT_EQ(framesClosed(290), 12);
    doll->CloseCharacterEyes(true);
    EXPECT_EQ(framesClosed(600), 600);
    doll->OpenCharacterEyes(false);
    Step(9 * 60 + 14);
    doll->visualData.LaughingEyes(true);
    EXPECT_EQ(framesClosed(600), 0);
}

TEST_F(Dolls, DyeReachesBothLayersOfHair) {
    doll = Doll("Fay");
    Color own = doll->visualData.hairRenderer->color, green{0, 1, 0, 1};
    doll->ChangeHairColor(green);
    EXPECT_EQ(doll->visualData.hairRenderer2->color, green);
    doll->ChangeBackHairColor();
    EXPECT_EQ(doll->visualData.hairRenderer->color, own);
    EXPECT_EQ(doll->visualData.hairRenderer2->color, own);
}

TEST_F(Dolls, FoamLastsAsLongAsItsEffectOrUntilAHatComes) {
    doll = Doll("Mia");
    SceneObject& bubbles = SceneObject::Create("Bubbles");
    bubbles.Add<ParticleSystem>().duration = 2;
    doll->addShampoo(&bubbles, nullptr, 30);
    doll->addShampoo(&bubbles, nullptr, 30);
    Step(110);
    EXPECT_TRUE(doll->hasShampooPS());
    Step(15);
    EXPECT_FALSE(doll->hasShampooPS());
    doll->addShampoo(&bubbles, nullptr, 30);
    Wear(doll->socketData.hat, "Cap");
    Step();
    EXPECT_FALSE(doll->hasShampooPS());
}

TEST_F(Dolls, APoseIsLearnedFromADollAndPutBack) {
    doll = Doll("Sam");
    ZDECharacterDataHolder::PositionInfos poses;
    poses.SetData(*doll);
    doll->socketData.hat->SetLocalPosition({1, 2});
    doll->socketData.hat->SetLocalRotation(-90);
    poses.SetData(*doll);
    ASSERT_EQ(poses.allStates.size(), 1u);
    EXPECT_EQ(poses.allStates[0].data.size(), 15u);  // head, body and thirteen places; it lends no shoes now
    EXPECT_NEAR(poses.GetDataOnly(*doll, "hat")->at(1).z, 270, 0.01f);
    EXPECT_FALSE(poses.GetDataOnly(*doll, "leftShoe"));

    doll->ForceUpdatePositions();
    poses.allStates[0].data.insert(poses.allStates[0].data.begin(), {.path = {"socketData", "tail"}});
    poses.LoadData(*doll);
    EXPECT_EQ(doll->socketData.hat->LocalPosition(), (Vec2{1, 2}));
}

TEST_F(Dolls, AnOutlineIsMadeAroundSpritesWhateverTheTurn) {
    doll = Doll("Sam");
    PolygonCollider& outline = *doll->GetColliderFromIdentifier<PolygonCollider>("around");
    EXPECT_EQ(doll->GetColliderFromIdentifier<PolygonCollider>("around"), &outline);
    doll->SetLocalRotation(90);
    std::vector parts{doll->visualData.headRenderer, doll->visualData.bodyRenderer};
    ZDECharacterDataHolder::UpdatePolygonColliders(doll->Owner(), outline, parts);
    EXPECT_EQ(doll->LocalRotation(), 90);
    doll->SetLocalRotation(0);
    Box wanted = parts[0]->WorldBounds().Joined(parts[1]->WorldBounds());
    EXPECT_NEAR(outline.Bounds().Min().y, wanted.Min().y, 0.01f);
    EXPECT_NEAR(outline.Bounds().Max().y, wanted.Max().y, 0.01f);
}
}
