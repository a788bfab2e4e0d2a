#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/care/ZDEColor.h"
#include "game/characters/care/ZDEMakeupRemover.h"
#include "game/characters/care/ZDESticker.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/characters/rules/ZDESocketContentManager.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDELegCast.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/objects/ZDTurn.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/household/treats/ZDEPotion.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/toys/paint/ZDEBrush.h"
#include "tests/game/characters/DressingRoom.h"

namespace {
struct BodyCare : DressingRoom {
    Ref<ZDECharacterController> doll;

    void SetUp() override {
        DressingRoom::SetUp();
        doll = Doll("Ben");
    }

    static Ref<ZDEEmotions> WheelOf(ZDECharacterController* of) { return of->Owner().Below<ZDEEmotions>(); }
    static Ref<ZDEEmotions> OpenWheel(ZDECharacterController* of) {
        WheelOf(of)->HandleBeginForced();
        Step(60);
        return WheelOf(of);
    }
    static Vec2 SlotOf(const ZDEEmotions& wheel, size_t index) {
        return wheel.emotionsObjects.postitions[index]->Place().Children().front()->WorldPosition();
    }
    static void Tap(Vec2 at) {
        Touch(FingerAction::Down, at);
        Touch(FingerAction::Up, at);
    }
    static bool IsShut(const ZDEEmotions& wheel) {
        return !wheel.IsActive() && !wheel.emotionsObjects.objectUI->IsActive() && !wheel.spriteCollider->IsEnabled() &&
               !wheel.Owner().Below<MeshRenderer>(Inactive::Include);
    }

    // Holds the tool's working end on the point.
    static Vec2 Use(ZDDraggableObject& tool, Vec2 point) { return HoldAt(tool, point - tool.Physics()->boxOffset); }
    static void Release(Vec2 finger) {
        Touch(FingerAction::Up, finger);
        Step(40);
    }
    Vec2 Mouth() const { return doll->socketData.mouth->WorldPosition(); }
    Ref<ZDDraggableObject> PutCastOn(float side) {
        Ref<ZDDraggableObject> cast = Put("LegCast", {60, 1});
        Carry(*cast, doll->socketData.shoes->WorldPosition() + Vec2{side * 0.3f, 0});
        return cast;
    }
    static bool HasLeftFoot(ZDEShoes* shoes) { return shoes->shoesStates.LeftRenderer->Place().Scale().x != 0; }
    static bool HasRightFoot(ZDEShoes* shoes) { return shoes->shoesStates.RightRenderer->Place().Scale().x != 0; }

    static constexpr const char* ForOneFace[] = {"Lipstick", "HairTint", "SalonDye",
                                                 "FaceWipe", "Shampoo",  "FaceBrush"};
    Vec2 SpotFor(std::string_view tool) const {
        if (tool == "FaceWipe" || tool == "FaceBrush") return doll->socketData.mask->WorldPosition();
        return tool == "SalonDye" || tool == "Shampoo" ? doll->socketData.hat->WorldPosition() : Mouth();
    }
    void MakeUp() {
        CharacterVisualData& looks = doll->visualData;
        doll->removeShampooPS();
        looks.isLipsColorChanged = looks.isHairColorChanged = false;
        looks.isMakeupChanged = true;
        looks.makeupRenderer->color = {0, 0, 1, 1};
        Step();
    }
    std::tuple<bool, bool, bool, float, float> Looks() const {
        const CharacterVisualData& looks = doll->visualData;
        const Color& makeup = looks.makeupRenderer->color;
        return {looks.isLipsColorChanged, looks.isHairColorChanged, doll->hasShampooPS(), makeup.r, makeup.a};
    }
    Ref<ZDDraggableObject> PutTool(const char* name) {
        return Put(name, {62, 1}, [](SceneObject& tool) {
            if (Ref<ZDEBrush> brush = tool.Get<ZDEBrush>()) brush->chosenColor = {1, 0, 0, 1};
        });
    }

    Ref<ZDDraggableObject> DrinkPotion() {
        Ref<ZDDraggableObject> bottle = Put("FrogPotion", {60, 1});
        Vec2 finger = Use(*bottle, Mouth());
        Step(130);
        Release(finger);
        return bottle;
    }
};
}

// ---- the wheel

TEST_F(BodyCare, TheNameOfTheMouthChoosesEyesBrowsAndTears) {
    struct {
        int index;
        bool laughs, cries;
        const char* brows;
    } cases[] = {{1, true, false, "brows-normal"},
                 {4, false, true, "brows-sad"},
                 {5, false, false, "brows-angry"},
                 {7, true, true, "brows-sad"},
                 {2, false, false, "brows-normal"}};
    ZDEEmotions& wheel = *WheelOf(doll);
    for (const auto& each : cases) {
        wheel.UpdateFace(each.index);
        EXPECT_EQ(doll->visualData.IsLaughing(), each.laughs) << each.index;
        EXPECT_EQ(wheel.cry->IsEnabled(), each.cries) << each.index;
        EXPECT_EQ(wheel.eyebrowsRenderer->sprite->name, each.brows) << each.index;
    }
    wheel.UpdateFace(1);
    doll->ChangeState(CharState::Sleeping);
    EXPECT_EQ(wheel.interior->sprite->name, "mouth-calm");
    EXPECT_FALSE(doll->visualData.AreEyesOpen());
}

TEST_F(BodyCare, ADoubleTapOpensTheWheelAndATapOnAPortraitChoosesIt) {
    Ref<ZDEEmotions> wheel = WheelOf(doll);
    Ref<Sprite> before = wheel->interior->sprite;
    Tap(doll->WorldPosition());
    Tap(doll->WorldPosition());
    Step(60);
    ASSERT_TRUE(wheel->IsActive());
    EXPECT_EQ(wheel->interior->sprite, before);
    EXPECT_GT(SlotOf(*wheel, 0).x, doll->WorldPositionX()) << "towards the middle of the screen";
    EXPECT_FALSE(OpenWheel(Doll("Mia", 64))->IsActive());

    Ref<Texture> portrait = wheel->Owner().Below<MeshRenderer>()->sharedMaterial->Picture().texture;
    ASSERT_TRUE(portrait);
    Tap(SlotOf(*wheel, 4));
    Step(15);
    EXPECT_EQ(wheel->interior->sprite->name, "mouth-sad");
    EXPECT_TRUE(IsShut(*wheel));
    EXPECT_FALSE(portrait);
}

TEST_F(BodyCare, HoweverTheWheelEndsNothingIsLeftAndItOpensAgain) {
    std::pair<const char*, std::function<void()>> endings[] = {
        {"no choice", [] { Step(180); }},
        {"a press on the doll", [&] { Tap(doll->WorldPosition()); }},
        {"sleep", [&] { doll->ChangeState(CharState::Sleeping), Step(15), doll->ChangeState(CharState::Standing); }},
        {"a save", [] { ZDSharing::Instance().onBeforeSave.Raise(); }},
        {"hiding", [&] { doll->HideCharacter(), doll->ShowCharacter(); }}};
    for (const auto& [name, end] : endings)
        for (int framesOpen : {1, 10, 60}) {
            WheelOf(doll)->HandleBeginForced();
            Step(framesOpen);
            ASSERT_TRUE(WheelOf(doll)->IsActive()) << name;
            end();
            Step(60);
            EXPECT_TRUE(IsShut(*WheelOf(doll))) << name << " after " << framesOpen;
        }
}

TEST_F(BodyCare, APhotographOfTheHeadLeavesItsSocketsWhereTheyWere) {
    Transform &hat = doll->socketData.hat->Place(), &wig = doll->socketData.wig->Place();
    std::tuple before{hat.Parent(), hat.Index(), wig.Index(), hat.Position().y};
    Texture* picture = WheelOf(doll)->GetEmotionTexture(0);
    EXPECT_EQ(picture->PixelAt(100, 100).a, 1);
    EXPECT_EQ(std::tuple(hat.Parent(), hat.Index(), wig.Index(), hat.Position().y), before);
    DestroyNow(picture);
}

// ---- tools

TEST_F(BodyCare, DyeReachesAllHairAndOutlastsASpell) {
    Color green{0, 1, 0, 1};
    Ref<ZDDraggableObject> plait = Wear(doll->socketData.wig, "PlaitExtension");
    Ref<ZDDraggableObject> dye = Put("Lipstick", {60, 1}, [&](SceneObject& object) {
        object.Get<ZDEColor>()->component = ZDEColor::Component::Hair;
        object.Get<ZDEColor>()->color = green;
    });
    Use(*dye, Mouth());
    EXPECT_TRUE(Kit::IsSameColor(doll->visualData.hairRenderer->color, green));
    EXPECT_TRUE(Kit::IsSameColor(doll->visualData.hairRenderer2->color, green));
    EXPECT_TRUE(doll->visualData.isHairColorChanged);
    EXPECT_FALSE(doll->visualData.isLipsColorChanged);
    doll->ChangeHairColor({0, 0, 1, 1});
    doll->ChangeBackHairColor();
    EXPECT_TRUE(Kit::IsSameColor(doll->visualData.hairRenderer->color, green));
    EXPECT_TRUE(Kit::IsSameColor(plait->Sprites()->MainSprite()->color, green));
}

TEST_F(BodyCare, WhatIsCarriedPastSlowlyDoesNothingAndWhatRestsDoes) {
    for (const char* name : ForOneFace) {
        Ref<ZDDraggableObject> tool = PutTool(name);
        MakeUp();
        const auto before = Looks();
        Vec2 finger = Use(*tool, SpotFor(name) + Vec2{4, 0});
        for (int frame = 0; frame < 120; ++frame) {
            finger.x -= 8 / 120.f;
            Touch(FingerAction::Move, finger);
        }
        EXPECT_EQ(Looks(), before) << name;
        Release(finger);
        Use(*tool, SpotFor(name));
        Step(20);
        EXPECT_NE(Looks(), before) << name;
        Release(MoveTo(*tool, {62, 1}));
    }
}

TEST_F(BodyCare, WhatIsRubbedOverTheHeadWorks) {
    for (const char* name : ForOneFace) {
        Ref<ZDDraggableObject> tool = PutTool(name);
        MakeUp();
        const auto before = Looks();
        Vec2 finger = Use(*tool, SpotFor(name) - Vec2{0.4f, 0});
        for (int frame = 0; frame < 120; ++frame) {
            finger.x += frame / 8 % 2 == 0 ? 0.1f : -0.1f;
            Touch(FingerAction::Move, finger);
        }
        EXPECT_NE(Looks(), before) << name;
        Release(MoveTo(*tool, {62, 1}));
    }
}

TEST_F(BodyCare, WhoRefusesTwoRawThingsAtOnceStaysUpright) {
    Ref<ZDDraggableObject> foods[] = {Put("Pie", {60, 1}), Put("Sausage", {62, 1})};
    for (int finger : {0, 1}) HoldAt(*foods[finger], {60 + 2.f * static_cast<float>(finger), 2}, finger);
    Vec2 at[2];
    for (int finger : {0, 1})
        at[finger] = MoveTo(*foods[finger], Mouth() - foods[finger]->Physics()->boxOffset, finger);
    float most = 0;
    for (int frame = 0; frame < 600; ++frame, Step())
        most = std::max(most, std::abs(ShortestTurn(0, doll->DraggableObject()->Sprites()->LocalRotation())));
    EXPECT_GT(most, 2) << "the head is shaken";
    EXPECT_LT(most, 6);
    for (int finger : {0, 1}) Touch(FingerAction::Up, at[finger], finger);
    Step(60);
    EXPECT_NEAR(ShortestTurn(0, doll->DraggableObject()->Sprites()->LocalRotation()), 0, 0.01);
}

TEST_F(BodyCare, AWipeCleansOneFaceAndIsFreshWhenItComesBack) {
    Vec2 eyes = doll->socketData.mask->WorldPosition();
    Ref<ZDEMakeupRemover> wipe = Put<ZDEMakeupRemover>("FaceWipe", {62, 1});
    Use(*wipe->Draggable(), eyes);
    EXPECT_FALSE(wipe->wasUsed) << "nothing to clean";
    Release(MoveTo(*wipe->Draggable(), {62, 1}));

    for (float side : {-0.3f, 0.3f, 0.3f}) Carry(*Put("CheekSticker", {60, 1}), eyes + Vec2{side, 0});
    std::vector<Ref<ZDESticker>> stickers;
    doll->Owner().AllBelow(stickers);
    EXPECT_EQ(stickers.size(), 2u) << "one for each cheek";
    Ref<SceneObject> facial = &SceneObject::Create("Facial", &doll->Owner());
    facial->Add<ZDEDataHolder>().strings = "Facial";

    Use(*wipe->Draggable(), eyes);
    Step(30);
    EXPECT_FALSE(doll->Owner().Below<ZDESticker>());
    EXPECT_FALSE(facial);
    EXPECT_TRUE(wipe->used->IsActive());
    wipe->Draggable()->DestroyMe();
    EXPECT_FALSE(wipe->wasUsed || wipe->used->IsActive());
}

TEST_F(BodyCare, AStickerDoesNotSlideUnderAMask) {
    Wear(doll->socketData.mask, "HeroMask");
    Ref<ZDDraggableObject> sticker = Put("CheekSticker", {60, 1});
    Carry(*sticker, doll->socketData.mask->WorldPosition() + Vec2{0.3f, 0});
    EXPECT_FALSE(doll->Owner().Below<ZDESticker>());
}

TEST_F(BodyCare, AWipedOffMaskIsAsGoodAsNewWhateverEndsTheFade) {
    Ref<ZDEMakeupRemover> wipe = Put<ZDEMakeupRemover>("FaceWipe", {62, 1});
    Ref<ZDDraggableObject> mask = Put("CreamMask", {60, 1});
    Transform* face = &doll->socketData.mouth->Place();
    doll->Owner().Add<ZDEDataHolder>().strings = "another bag";
    const std::vector<std::pair<const char*, std::function<void()>>> endings{
        {"time", [] { Step(40); }},
        {"a save", [] { ZDSharing::Instance().onBeforeSave.Raise(); }},
        {"the bin", [&] { wipe->Draggable()->DestroyMe(); }}};
    for (const auto& [name, end] : endings) {
        Carry(*mask, doll->socketData.mask->WorldPosition());
        doll->ChangeState(CharState::Sleeping);
        doll->ChangeState(CharState::Standing);
        ASSERT_EQ(mask->Place().Parent(), face) << name;
        Vec2 finger = Use(*wipe->Draggable(), doll->socketData.mask->WorldPosition());
        EXPECT_TRUE(wipe->wasUsed) << name;
        EXPECT_LT(mask->Sprites()->MainSprite()->color.a, 1) << name;
        end();
        ASSERT_TRUE(mask) << name;
        EXPECT_NE(mask->Place().Parent(), face) << name;
        EXPECT_EQ(mask->Sprites()->MainSprite()->color.a, 1) << name;
        Release(finger);
        wipe->Draggable()->DestroyMe();
        ZDPoolManager::Instance()->BeforeSave();  // both are back at once
    }
}

TEST_F(BodyCare, ShampooFoamsOnlyABareHead) {
    Wear(doll->socketData.hat, "Cap");
    Ref<ZDDraggableObject> bottle = Put("Shampoo", {60, 1});
    Vec2 finger = Use(*bottle, doll->socketData.hat->WorldPosition());
    EXPECT_FALSE(doll->hasShampooPS());
    EXPECT_EQ(bottle->LocalRotation(), 0);
    doll->socketData.hat->DiscardAll();
    Step(15);
    EXPECT_TRUE(doll->hasShampooPS());
    EXPECT_NEAR(bottle->LocalRotation(), 80, 0.1f);
    Release(finger);
    EXPECT_NEAR(std::remainder(bottle->LocalRotation(), 360), 0, 0.1f);
}

TEST_F(BodyCare, AMouthHoldsOneThermometerAndLosesItInBed) {
    Ref<ZDDraggableObject> first = Put("Thermometer", {60, 1}), second = Put("Thermometer", {63, 1});
    Transform* mouth = &doll->socketData.mouth->Place();
    Release(Use(*first, Mouth()));
    EXPECT_EQ(first->Place().Parent(), mouth);
    Release(Use(*second, Mouth()));
    EXPECT_NE(first->Place().Parent(), mouth);
    EXPECT_EQ(second->Place().Parent(), mouth);
    doll->ChangeState(CharState::Sleeping);
    Step(120);
    for (ZDDraggableObject* each : {first, second}) {
        EXPECT_TRUE(each->Physics()->SupportCollider()->IsEnabled());
        EXPECT_NEAR(each->WorldPositionY(), 1, 1.2f) << "lies on the floor";
    }
}

// Painted animals have mouths, too, but no save could keep what sticks to them.
TEST_F(BodyCare, PetsTakeAThermometerAndPaintedAnimalsDoNot) {
    Ref<ZDDraggableObject> thermometer = Put("Thermometer", {60, 1});
    Ref<ZDHovering> painted = Put<ZDHovering>("AnimalMouth", {57, 4}),
                    pets = Put("Biscuit", {50, 1})->Owner().Below<ZDHovering>();
    for (auto [mouth, isTaken] : {std::pair{painted, false}, {pets, true}}) {
        Release(Use(*thermometer, mouth->WorldPosition()));
        EXPECT_EQ(thermometer->Place().Parent() == &mouth->Place(), isTaken) << isTaken;
    }
}

TEST_F(BodyCare, OnlyABabyUsesADiaperAndItComesBackClean) {
    Ref<ZDDraggableObject> diaper = Put("Diaper", {60, 1});
    auto picture = [&] { return diaper->Sprites()->MainSprite()->sprite->name; };
    Ref<ZDECharacterController> baby = Doll("Otto", 51);
    Release(Use(*diaper, doll->socketData.outfit->WorldPosition()));
    EXPECT_EQ(picture(), "diaper");
    Carry(*diaper, {60, 1});
    Release(Use(*diaper, baby->socketData.outfit->WorldPosition()));
    EXPECT_EQ(picture(), "diaper-used");
    EXPECT_EQ(baby->socketData.outfit->Count(), 1);
    Step(36 * 60);
    Carry(*diaper, {63, 1});
    EXPECT_EQ(picture(), "diaper");
    EXPECT_NEAR(diaper->WorldPositionX(), 63, 0.1f);
}

// ---- casts and variants

TEST_F(BodyCare, ACastHidesTheShoeOnItsLegWhateverTheDollDoes) {
    Ref<ZDEShoes> old = WornIn<ZDEShoes>(doll->socketData.shoes);
    Ref<ZDDraggableObject> cast = PutCastOn(1);
    EXPECT_EQ(WornIn<ZDEShoes>(doll->socketData.shoes), old);
    EXPECT_FALSE(HasLeftFoot(old));
    EXPECT_TRUE(HasRightFoot(old));

    Ref<ZDEShoes> boots = Wear(doll->socketData.shoes, "RainBoots")->Owner().Get<ZDEShoes>();
    EXPECT_TRUE(HasLeftFoot(old));
    for (CharState state : {CharState::Sitting, CharState::Sleeping, CharState::Standing}) {
        doll->ChangeState(state);
        EXPECT_EQ(cast->Active(), state != CharState::Sleeping);
        EXPECT_TRUE(state == CharState::Sleeping || !HasLeftFoot(boots));
    }
    Carry(*cast, {62, 1});
    EXPECT_TRUE(HasLeftFoot(boots));
}

TEST_F(BodyCare, ACastThatPassesByOrIsKnockedOffLeavesNoTrace) {
    Ref<ZDEShoes> shoes = WornIn<ZDEShoes>(doll->socketData.shoes);
    Ref<ZDDraggableObject> passing = Put("LegCast", {63, 1});
    HoldAt(*passing, doll->socketData.shoes->WorldPosition() + Vec2{0.3f, 0});
    EXPECT_EQ(PreviewCount(), 1);
    Release(MoveTo(*passing, {63, 1}));
    EXPECT_EQ(PreviewCount(), 0);
    EXPECT_TRUE(HasLeftFoot(shoes) && doll->socketData.shoes->DiscardLastItem);

    Ref<ZDDraggableObject> first = PutCastOn(-1), second = PutCastOn(-1);
    Step(120);
    Vec2 lying = first->WorldPosition();
    doll->ChangeToSit();
    EXPECT_EQ(first->WorldPosition(), lying);
    EXPECT_FALSE(Wearer(first).character);
    EXPECT_EQ(Wearer(second).character, doll);
    EXPECT_FALSE(HasRightFoot(shoes));
}

TEST_F(BodyCare, AKerchiefIsACapOrAScarfAndUndoesEach) {
    Ref<ZDDraggableObject> kerchief = Put("Kerchief", {60, 1});
    auto shown = [&] {
        std::string names;
        for (Transform* look : kerchief->Sprites()->Place().Children())
            if (look->Owner().IsActive()) names += look->Owner().name;
        return names;
    };
    const CharacterVisualData& looks = doll->visualData;
    Vec2 finger = HoldAt(*kerchief, doll->socketData.hat->WorldPosition());
    EXPECT_EQ(PreviewCount(), 1);
    EXPECT_EQ(shown(), "Cloth");
    Release(finger);
    EXPECT_EQ(shown(), "Cap");
    EXPECT_EQ(looks.hairRenderer->sprite, looks.hairSafeSprite);
    Carry(*kerchief, doll->socketData.neck->WorldPosition() - Vec2{0, 0.3f});
    EXPECT_EQ(shown(), "Scarf");
    EXPECT_EQ(looks.hairRenderer->sprite, looks.hairSprite);
    Carry(*kerchief, {62, 1});
    EXPECT_EQ(shown(), "Cloth");
    EXPECT_EQ(PreviewCount(), 0);
    EXPECT_EQ(Alpha(*kerchief), 1);
}

TEST_F(BodyCare, ABundleIsAPairOfShoesOrAnOutfitThatFollowsItsWearer) {
    doll = Doll("DollWoman", 50);
    Ref<ZDDraggableObject> bundle = Put("StageBundle", {62, 1});
    auto shown = [](const SceneObject& thing) {
        std::string names;
        for (const Ref<SpriteRenderer>& part : Previews::AllRenderers(thing))
            if (part->sprite && part->IsEnabled() && part->Owner().IsActiveInHierarchy()) names += part->Owner().name;
        return names;
    };
    for (auto [socket, standing, sitting] : {std::tuple{doll->socketData.shoes, "RightLeft", "RightLeft"},
                                             {doll->socketData.outfit, "Standing", "Sitting"}}) {
        Vec2 finger = HoldAt(*bundle, socket->WorldPosition());
        EXPECT_EQ(shown(bundle->Owner()), "Bundle");
        EXPECT_EQ(shown(socket->Place().Children().back()->Owner()), standing);
        Release(finger);
        EXPECT_EQ(shown(bundle->Owner()), standing);
        doll->ChangeToSit();
        EXPECT_EQ(shown(bundle->Owner()), sitting);
        doll->ChangeToStanding();
        socket->DiscardAll();
        EXPECT_EQ(shown(bundle->Owner()), "Bundle");
        Step(60);
        bundle->SetWorldPosition({62, 1});
    }
}

TEST_F(BodyCare, ASeatHidesOrEmptiesPartsButNotInSaves) {
    for (bool discard : {false, true}) {
        Ref<ZDSocket> seat = Put<ZDSocket>("StageSeat", {58, 3}, [&](SceneObject& object) {
            auto& rule = object.Add<ZDESocketContentManager>();
            rule.hideTags = ZDESocketContentManager::HideTag::CharacterShoes;
            rule.discard = discard;
        });
        ZDSocket& feet = *doll->socketData.shoes;
        seat->Receive(doll->DraggableObject());
        EXPECT_FALSE(feet.Active());
        ZDSharing::Instance().onBeforeSave.Raise();
        doll->OnBecameVisible.Raise(doll);
        EXPECT_TRUE(feet.Active());
        ZDSharing::Instance().onAfterSave.Raise();
        EXPECT_FALSE(feet.Active());
        seat->DiscardAll();
        EXPECT_TRUE(feet.Active());
        EXPECT_EQ(feet.Count(), discard ? 0 : 1);
    }
}

// ---- the potion

TEST_F(BodyCare, TheDrinkerIsAFrogForTwoMinutesAndReturnsWhereThatSits) {
    Wear(doll->socketData.rightHand, "Apple");
    Ref<ZDDraggableObject> bottle = DrinkPotion();
    ASSERT_FALSE(doll->Active());
    EXPECT_EQ(doll->socketData.rightHand->Count(), 0);
    std::vector<Ref<ZDDraggableObject>> all;
    Scenes::All(all, Where::ActiveScene, Inactive::Skip);
    Ref<ZDDraggableObject> frog = *std::ranges::find(all, "Frog", [](auto& each) { return each->Owner().name; });
    Ref<ZDECharacterController> friendly = Doll("Mia", 63);
    ASSERT_TRUE(friendly->socketData.leftHand->Receive(frog));

    Step(117 * 60);
    EXPECT_FALSE(doll->Active());
    Step(5 * 60);
    EXPECT_TRUE(doll->Active());
    EXPECT_NEAR(doll->WorldPositionX(), 63.8f, 1);  // one sees both faces
    EXPECT_EQ(friendly->socketData.leftHand->Count(), 0);
    EXPECT_FALSE(frog->Active());
    EXPECT_NEAR(bottle->WorldPositionX(), 60, 0.1f);
    EXPECT_EQ(bottle->Sprites()->MainSprite()->sprite->name, "frog-potion");
}

TEST_F(BodyCare, AParachuteKeepsThePotionFromWorking) {
    Wear(doll->socketData.accesory, "FoxBag")->Owner().name = "red parachute";
    EXPECT_EQ(DrinkPotion()->Sprites()->MainSprite()->sprite->name, "frog-potion-rest");
    EXPECT_TRUE(doll->Active());
}
