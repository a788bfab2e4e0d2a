#include "engine/physics/PolygonCollider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/order/SortingGroup.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/pets/ZDEPetDataHolder.h"
#include "game/characters/pets/ZDEPetMannequin.h"
#include "game/characters/pets/ZDEPetWearable.h"
#include "game/characters/wearables/ZDELegCast.h"
#include "game/characters/wearables/ZDEPolyInteractive.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/feeding/ZDEPetFood.h"
#include "game/household/feeding/ZDEPetFoodBowl.h"
#include "game/household/feeding/ZDEPetWaterBowl.h"
#include "game/kit/Objects.h"
#include "tests/game/Heard.h"
#include "tests/game/characters/DressingRoom.h"

class Pets : public DressingRoom {
protected:
    static Ref<ZDEPetController> Pet(const char* blueprint, float x = 55) {
        return Put<ZDEPetController>(blueprint, {x, 1});
    }
    static Ref<ZDSocket> Seat(const char* takes, Vec2 at = {60, 3}) {
        return Put<ZDSocket>("StageSeat", at, [=](SceneObject& seat) { seat.Get<ZDSocket>()->socketTag.name = takes; });
    }
    /// The names of the looks that are on, one after the other.
    static std::string LookOf(ZDDraggableObject& thing) {
        std::string names;
        for (Transform* look : thing.Sprites()->Place().Children())
            if (look->Owner().IsActive()) names += look->Owner().name;
        return names;
    }
    template <class T> static int ActiveOf(const T& food) {
        return static_cast<int>(
            std::ranges::count_if(food.states, [](auto& each) { return each->Owner().IsActive(); }));
    }
};

TEST_F(Pets, TakeThePostureOfWhatTheyArePutInto) {
    using enum CharState;
    struct Case {
        const char* socket;
        CharState heldOver, putIn;
    };
    Ref<ZDEPetController> dog = Pet("PetDog");
    ZDDraggableObject& body = *dog->DraggableObject();
    auto top = [&] { return body.Physics()->DraggableCollider()->Bounds().Max().y - body.WorldPositionY(); };
    for (Case each :
         {Case{"Default\\CharSitArea", Sitting, Sitting}, Case{"Pets\\PetSit_Dog", Sitting, Sitting},
          Case{"Default\\CharSleepAreaRight", Standing, Sleeping}, Case{"Pets\\PetSit_Cat", Standing, Standing}}) {
        SCOPED_TRACE(each.socket);
        Ref<ZDSocket> seat = Seat(each.socket);
        HoldAt(body, {60, 3});
        EXPECT_EQ(dog->charState(), each.heldOver);
        MoveTo(body, {55, 3});
        EXPECT_EQ(dog->charState(), Standing);
        Touch(FingerAction::Up, MoveTo(body, {60, 3}));
        Step(60);
        EXPECT_EQ(dog->charState(), each.putIn);
        EXPECT_NEAR(top(), each.putIn == Sitting ? 1.48f : 1.39f, 0.02f);

        dog->HideCharacter();
        dog->ShowCharacter();
        EXPECT_EQ(dog->charState(), each.putIn);
        EXPECT_EQ(body.HaveASocketParent(), each.putIn != Standing);
        Carry(body, {55, 1});
        EXPECT_EQ(dog->charState(), Standing);
        DestroyNow(&seat->Owner());
    }
}

// Shampoo cannot get at them. Half of the others are to be washed.
TEST_F(Pets, BeginCleanInAHatOrOutfit) {
    for (auto [name, mayBeMuddy] : {std::pair{"Duke", false}, {"Ink", false}, {"Polly", false}, {"Dew", true}}) {
        int muddy = 0;
        for (int born = 0; born < 12; ++born) {
            Ref<ZDEPetController> pet = Pet(name);
            muddy += pet->_dirtPatterns ? 1 : 0;
            DestroyNow(&pet->Owner());
        }
        EXPECT_EQ(muddy > 0, mayBeMuddy) << name;
        EXPECT_LT(muddy, 12) << name;
    }
}

TEST_F(Pets, FaceTheWayTheyAreCarried) {
    for (auto [name, goingLeft] : {std::pair{"PetDog", -1.f}, std::pair{"PetBird", 1.f}}) {
        Ref<ZDEPetController> pet = Pet(name);
        HoldAt(*pet->DraggableObject(), {52, 3});
        EXPECT_EQ(pet->Scale().x, goingLeft) << name;
        Vec2 finger = MoveTo(*pet->DraggableObject(), {58, 3});
        EXPECT_EQ(pet->Scale().x, -goingLeft) << name;
        Touch(FingerAction::Up, finger);
        EXPECT_EQ(pet->Scale().x, 1) << name;
        DestroyNow(&pet->Owner());
    }
}

TEST_F(Pets, TellALongHoldOnceAndPairTaps) {
    Ref<ZDEPetController> cat = Pet("PetCat");
    Heard held(cat->OnHoldNotMovedEvent), doubled(cat->OnDoubleClickEvent), released(cat->OnPointerUpEvent);
    Vec2 at = Grip(*cat->DraggableObject());
    Touch(FingerAction::Down, at);
    Step(17);
    EXPECT_EQ(VoicesOf("meow") + VoicesOf("pet-mew"), 1);
    Step(120);
    Touch(FingerAction::Up, at);
    EXPECT_EQ(held.count, 1);
    Step(60);
    for (int tap = 0; tap < 3; ++tap) {
        Touch(FingerAction::Down, at);
        Touch(FingerAction::Up, at);
    }
    EXPECT_EQ(doubled.count, 1);
    EXPECT_EQ(released.count, 4);
}

TEST_F(Pets, PurrInAHandForAWhileButNotOnTheShelf) {
    Ref<ZDECharacterController> nora = Doll("Nora", 60);
    Ref<ZDEPetController> cat = Pet("PetCat");
    ZDSocket& hand = *nora->socketData.leftHand;
    auto purrs = [] { return VoicesOf("pet-purr-loop") == 1; };
    ASSERT_TRUE(hand.Receive(cat->DraggableObject()));
    EXPECT_EQ(cat->charState(), CharState::Sitting);
    Step(240);
    EXPECT_TRUE(purrs());
    hand.Discard(cat->DraggableObject());
    EXPECT_FALSE(purrs());
    Step(60);
    EXPECT_EQ(cat->charState(), CharState::Standing);

    hand.Receive(cat->DraggableObject());
    Step(120);
    EXPECT_TRUE(purrs()) << "the first hand's timer must not end this one";
    nora->OnBecameInvisible.Raise(nora);
    EXPECT_FALSE(purrs());
    nora->OnBecameVisible.Raise(nora);
    Step(290);
    EXPECT_TRUE(purrs());
    Step(20);
    EXPECT_FALSE(purrs());
}

TEST_F(Pets, KeepTheirEyesShutUntilTheyGetUp) {
    Ref<ZDEPetController> cat = Pet("PetCat");
    Seat("Default\\CharSleepAreaLeft")->Receive(cat->DraggableObject());
    Step(9 * 60 + 30);
    EXPECT_FALSE(cat->visualData.AreEyesOpen());
    PickUp(Grip(*cat->DraggableObject()));
    EXPECT_TRUE(cat->visualData.AreEyesOpen());
}

TEST_F(Pets, LearnAPoseAndAddTheirOffsetsOnce) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    dog->hatOffset = {0, 0.5f};
    dog->ForceUpdatePositions();
    EXPECT_NEAR(dog->socketData.hat->LocalPositionY(), 1.85f, 1e-4f);

    ZDEPetDataHolder::PositionInfos poses;
    poses.SetData(*dog);
    dog->socketData.neck->SetLocalPositionY(7);
    poses.SetData(*dog);
    EXPECT_EQ(poses.allStates.size(), 1u);
    dog->ForceUpdatePositions();
    poses.LoadData(*dog);
    EXPECT_EQ(dog->socketData.neck->LocalPositionY(), 7);
}

TEST_F(Pets, FoamEndsWithItsBubblesAndTakesTheDirtAlong) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    dog->SetDirtPatterns();
    dog->ChangeToSit();
    EXPECT_EQ(dog->_dirtPatterns->Get<SpriteRenderer>()->sprite, dog->sitDirtPattern);
    dog->removeShampooPS();
    EXPECT_TRUE(dog->_dirtPatterns) << "without foam nothing is washed";

    for (int helping = 0; helping < 2; ++helping)
        dog->addShampoo(Assets::Load<SceneObject>("PetFoam"), TestClip("foam"), 30);
    Step(350);
    EXPECT_TRUE(dog->hasShampooPS());
    EXPECT_EQ(VoicesOf("foam"), 1);
    Step(20);
    EXPECT_FALSE(dog->Owner().Below<ParticleSystem>(Inactive::Include));
    EXPECT_FALSE(dog->_dirtPatterns);
    EXPECT_EQ(VoicesOf("foam"), 0);
}

TEST_F(Pets, AreDyedLayerByLayer) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    Heard dyed(dog->OnChangeColor);
    const std::vector<Color>& palette = ZDEPetDataHolder::Instance()->colorPalette;
    for (auto [layer, colour] : {std::pair{-1, 0}, {0, -1}, {0, static_cast<int>(palette.size())}})
        dog->Dye(layer, colour);
    EXPECT_EQ(dyed.count, 0);

    dog->Dye(1, 4);
    const PetVisualData& looks = dog->visualData;
    EXPECT_EQ(dyed.count, 1);
    EXPECT_EQ(looks.bodyRenderers[1]->color, palette[4]);
    EXPECT_EQ(looks.headRenderers[1]->color, palette[4]);
    EXPECT_EQ(looks.headRenderers[0]->color, dog->colorShades[0]);
    dog->ResetDye(true);
    Step(4);
    EXPECT_GT(looks.headRenderers[1]->color.b, 0.9f);
    Step(300);
    EXPECT_NEAR(looks.headRenderers[1]->color.b, dog->colorShades[1].b, 0.001f);

    dog->Dye(1, 4);
    dog->ResetDye(true);
    Step(30);
    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_EQ(looks.headRenderers[1]->color, dog->colorShades[1]) << "saved half-way";
}

TEST_F(Pets, GoToTheShelfOnlyWhenTold) {
    BottomMenu& menu = *BottomMenu::Instance();
    Ref<ZDEPetController> parked = Pet("Duke", 52), dog = Pet("PetDog");
    Ref<ZDSocket> seat = Seat("Pets\\PetSitArea");
    seat->Receive(parked->DraggableObject());
    parked->VisibilityStatusChanged(false);
    EXPECT_TRUE(parked->IsInMenu());
    EXPECT_EQ(parked->charState(), CharState::Standing);
    menu.SetActiveMenuGroup("Dog");
    menu.ShowMenu();
    Step(90);

    for (auto [height, keepsAGap] : {std::pair{-2.f, true}, {1.f, false}}) {
        dog->SetWorldPositionY(height);
        dog->CheckMenu();
        EXPECT_EQ(dog->IsReadyToGoInMenu(), keepsAGap) << height;
    }
    Touch(FingerAction::Up, HoldAt(*dog->DraggableObject(), {54, -2}));
    Step(60);
    EXPECT_FALSE(dog->IsReadyToGoInMenu() || dog->IsInMenu());
    EXPECT_GE(dog->WorldPositionY(), -0.05f);

    parked->RestoreState(true);
    Step(30);
    EXPECT_EQ(parked->charState(), CharState::Sitting);
    EXPECT_EQ(parked->WorldPosition(), seat->WorldPosition());
}

// ---- clothes

TEST_F(Pets, WearTheLookOfTheirKindAndPosture) {
    Ref<ZDEPetController> sloth = Pet("PetSloth");
    struct : Tracked {
        int count = 0;
        void Note(ZDEPetWearable*) { ++count; }
    } reported;
    ZDEPetWearable::ShouldSendAnalyticsEvent.Add(&reported, &decltype(reported)::Note);
    Ref<ZDDraggableObject> coat = Wear(sloth->socketData.outfit, "PetRaincoat");
    Ref<ZDDraggableObject> hat = Wear(sloth->socketData.hat, "PetCap");
    Ref<ZDDraggableObject> collar = Wear(sloth->socketData.neck, "PetBellCollar");
    EXPECT_EQ(reported.count, 1);
    EXPECT_EQ(LookOf(*coat) + LookOf(*hat), "SlothStandsLarge");
    sloth->ChangeToSit();
    EXPECT_EQ(LookOf(*coat) + LookOf(*hat), "SlothSitsLarge");
    sloth->Become(CharState::Sleeping);
    EXPECT_EQ(LookOf(*coat) + LookOf(*hat), "SlothStandsLarge");
    EXPECT_EQ(LookOf(*collar), "");
    EXPECT_FALSE(collar->Physics()->DraggableCollider()->IsEnabled());

    sloth->socketData.outfit->Discard(coat);
    sloth->ChangeToStanding();
    EXPECT_EQ(LookOf(*coat), "Folded");
    EXPECT_TRUE(coat->Physics()->DraggableCollider()->IsEnabled());

    std::erase_if(coat->Owner().Get<ZDEPetWearable>()->worn,
                  [](auto& look) { return look.petType == PetBodyType::Sloth; });
    Step(60);
    Carry(*coat, sloth->socketData.outfit->WorldPosition());
    EXPECT_EQ(sloth->socketData.outfit->Count(), 0) << "it has no look for a sloth";
}

TEST_F(Pets, LetGoOfEachThingTheyWearAndCanStillBePickedUp) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    const PetSocketData& on = dog->socketData;
    std::vector<Ref<ZDDraggableObject>> things{Wear(on.hat, "PetCrown"), Wear(on.glasses, "PetSunglasses"),
                                               Wear(on.neck, "PetBowTie"), Wear(on.outfit, "PetStarCoat"),
                                               Wear(on.shoesFront, "PetWellies")};
    Vec2 ear = dog->WorldPosition() + Vec2{0.8f, 0.9f};
    PickUp(ear);
    EXPECT_TRUE(dog->DraggableObject()->isMoving);
    Touch(FingerAction::Up, ear);
    Step(30);
    for (const Ref<ZDDraggableObject>& thing : things) {
        Carry(*thing, {62, 1});
        EXPECT_FALSE(thing->HaveASocketParent()) << thing->Owner().name;
        EXPECT_EQ(LookOf(*thing), "Folded");
        EXPECT_TRUE(thing->SortingGroup().IsEnabled());
    }
}

TEST_F(Pets, APreviewLeavesNothingBehindHoweverItEnds) {
    using Ending = std::function<void(ZDEPetController&, ZDDraggableObject & held, ZDDraggableObject & old)>;
    const std::vector<std::pair<const char*, Ending>> endings{
        {"carried on",
         [](auto&, auto& held, auto&) {
             MoveTo(held, {62, 5});
         }},
        {"wearer destroyed", [](auto& pet, auto&, auto&) { Destroy(&pet.Owner()); }},
        {"wearer hidden", [](auto& pet, auto&, auto&) { pet.HideCharacter(); }},
        {"held thing destroyed", [](auto&, auto& held, auto&) { Destroy(&held.Owner()); }},
        {"second finger takes the wearer",
         [](auto& pet, auto&, auto&) {
             PickUp(pet.WorldPosition() + Vec2{-0.6f, 0.8f}, 1);
             MoveTo(*pet.DraggableObject(), {51, 4}, 1);
         }},
        {"the old one is taken off", [](auto& pet, auto& held, auto& old) {
             pet.socketData.neck->Discard(&old);
             Step(20);
             EXPECT_EQ(Alpha(old), 1);
             MoveTo(held, {62, 5});
         }}};
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Ref<ZDEPetController> dog = Pet("Biscuit");
        Ref<ZDDraggableObject> old = dog->socketData.neck->FirstChild(), held = Put("PetBowTie", {62, 1});
        HoldAt(*held, dog->socketData.neck->WorldPosition());
        EXPECT_EQ(PreviewCount(), 1);
        EXPECT_EQ(Alpha(*old), 0);
        EXPECT_NEAR(Alpha(*held), 0.4f, 0.01f);

        end(*dog, *held, *old);
        Step(20);
        EXPECT_EQ(PreviewCount(), 0);
        for (const Ref<ZDDraggableObject>& thing : {old, held}) EXPECT_EQ(thing ? Alpha(*thing) : 1, 1);
        EXPECT_EQ(held ? LookOf(*held) : "Folded", "Folded");
        Fingers::CancelAll();
        Step(2);
        for (Component* each : std::initializer_list<Component*>{old, held, dog})
            if (each) Destroy(&each->Owner());
        Step();
    }
}

TEST_F(Pets, GetOneHatWhenTwoFingersBringOneEach) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    ZDSocket& head = *dog->socketData.hat;
    Ref<ZDDraggableObject> cap = Put("PetCap", {62, 1}), crown = Put("PetCrown", {60, 1});
    Vec2 first = HoldAt(*cap, head.WorldPosition()), second = HoldAt(*crown, head.WorldPosition(), 1);
    EXPECT_LE(PreviewCount(), 1);
    Touch(FingerAction::Up, first);
    Step(20);
    Touch(FingerAction::Up, second, 1);
    Step(60);
    EXPECT_EQ(head.Count(), 1);
    EXPECT_EQ(LookOf(*cap) + LookOf(*crown), "FoldedLarge");
    EXPECT_EQ(Alpha(*cap) + Alpha(*crown), 2);
    EXPECT_EQ(PreviewCount(), 0);
}

TEST_F(Pets, AreWipedCleanOnceAndShampooedOnlyWhenUndressed) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    Ref<ZDDraggableObject> wipe = Put("FaceWipe", {62, 1}), shampoo = Put("Shampoo", {60, 1});
    for (bool isFresh : {true, false}) {
        dog->SetDirtPatterns();
        HoldAt(*wipe, dog->socketData.outfit->WorldPosition() - Vec2{0, 0.45f});
        Touch(FingerAction::Up, MoveTo(*wipe, {62, 1}));
        Step(30);
        EXPECT_EQ(!dog->_dirtPatterns, isFresh);
    }
    Wear(dog->socketData.outfit, "PetRaincoat");
    for (bool isDressed : {true, false}) {
        HoldAt(*shampoo, dog->socketData.hat->WorldPosition() - Vec2{0, 0.4f});
        Touch(FingerAction::Up, MoveTo(*shampoo, {60, 1}));
        EXPECT_EQ(dog->hasShampooPS(), !isDressed);
        dog->socketData.outfit->DiscardAll();
        Step(30);
    }
}

TEST_F(Pets, AThingWithVariantsIsAHatOnADogAndACastOnADoll) {
    Ref<ZDEPetController> dog = Pet("PetDog", 51);
    Ref<ZDECharacterController> doll = Doll("Ben", 58);
    Ref<ZDDraggableObject> bandage = Put("StageBandage", {62, 1});
    auto putDown = [&] {
        Carry(*bandage, {62, 1});
        EXPECT_EQ(LookOf(*bandage), "Roll");
        EXPECT_EQ(PreviewCount(), 0);
    };
    Vec2 finger = HoldAt(*bandage, dog->socketData.hat->WorldPosition());
    EXPECT_EQ(PreviewCount(), 1);
    Kit::EachBelow<ZDDraggableObject>(&dog->socketData.hat->Owner(), Inactive::Skip,
                                      [&](ZDDraggableObject& preview) { EXPECT_EQ(LookOf(preview), "Hat"); });
    Touch(FingerAction::Up, finger);
    Step(30);
    EXPECT_EQ(LookOf(*bandage), "Hat");
    dog->Become(CharState::Sleeping);
    EXPECT_EQ(LookOf(*bandage), "Hat");
    dog->ChangeToStanding();
    putDown();

    Carry(*bandage, doll->socketData.shoes->WorldPosition() + Vec2{0.3f, 0});
    EXPECT_EQ(LookOf(*bandage), "Cast");
    EXPECT_TRUE(bandage->Owner().Get<ZDELegCast>()->IsOnLeg());
    EXPECT_EQ(doll->socketData.shoes->Count(), 1) << "the shoes stay on";
    putDown();
    EXPECT_FALSE(bandage->Owner().Get<ZDELegCast>()->IsOnLeg());

    // With the simple preview the held thing changes itself, and changes back when it is taken away.
    bandage->Owner().Get<ZDEPolyInteractive>()->modules[0].preview =
        ZDEPolyInteractive::InteractiveModule::PreviewType::Simple;
    HoldAt(*bandage, doll->socketData.shoes->WorldPosition() + Vec2{0.3f, 0});
    EXPECT_EQ(LookOf(*bandage), "Cast");
    EXPECT_EQ(PreviewCount(), 0);
    Touch(FingerAction::Up, MoveTo(*bandage, {62, 1}));
    Step(30);
    EXPECT_EQ(LookOf(*bandage), "Roll");
    EXPECT_FALSE(bandage->Owner().Get<ZDELegCast>()->IsOnLeg());
}

TEST_F(Pets, TheMannequinShowsItsKindAndDropsTheOutfitThatIsReplaced) {
    Ref<ZDEPetMannequin> stand = Put<ZDEPetMannequin>("PetMannequin", {55, 3});
    Ref<ZDDraggableObject> old = Wear(stand->socketData.outfit, "PetRaincoat"), coat = Put("PetStarCoat", {62, 1});
    Carry(*coat, stand->socketData.outfit->WorldPosition());
    Step(60);
    EXPECT_EQ(LookOf(*coat) + LookOf(*old), "DogStandsFolded");
    EXPECT_LT(old->WorldPositionY(), 2.6f);
    Carry(*coat, {62, 1});
    EXPECT_NEAR(coat->WorldPositionX(), 62, 0.1f);
}

// ---- feeding

TEST_F(Pets, FoodPoursAsManyPortionsAsItHasAndComesBackFull) {
    Ref<ZDEPetFoodBowl> bowl = Put<ZDEPetFoodBowl>("PetFoodBowl", {55, 1});
    Ref<ZDEPetFood> bag =
        Put<ZDEPetFood>("PetFood", {62, 1}, [](SceneObject& it) { it.Get<ZDEPetFood>()->states.pop_back(); });
    HoldAt(*bag->Draggable(), {55, 1.5f});
    EXPECT_GT(bag->Draggable()->Sprites()->LocalRotation(), 20);
    Touch(FingerAction::Up, MoveTo(*bag->Draggable(), {58, 1}));
    Step(90);
    EXPECT_EQ(ActiveOf(*bowl), 0) << "taken away before it had tilted";
    EXPECT_EQ(bag->Draggable()->Sprites()->LocalRotation(), 0);

    HoldAt(*bag->Draggable(), {55, 1.5f});
    Step(150);
    EXPECT_EQ(ActiveOf(*bowl), 2);
    EXPECT_FALSE(bag->Active());
    Step(150);
    EXPECT_TRUE(bag->Active() && bag->states[0]->Owner().IsActive());
    EXPECT_NEAR(bag->WorldPositionX(), 62, 0.05f);
    EXPECT_TRUE(bag->Place().Parent()) << "it belongs to the room again";

    Fingers::CancelAll();
    Step(2);
    HoldAt(*bag->Draggable(), {55, 1.5f});
    Step(200);
    EXPECT_TRUE(bowl->isFull());
    EXPECT_TRUE(bag->states[1]->Owner().IsActive()) << "it keeps what the bowl has no room for";
}

TEST_F(Pets, EatPortionByPortionAlsoFromABowlThatWasThrownAway) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    Ref<ZDEPetFoodBowl> bowl = Put<ZDEPetFoodBowl>("PetFoodBowl", {62, 1});
    bowl->addFood(nullptr);
    bowl->Draggable()->DestroyMe();
    Step(31 * 60);  // until the pool brings it back
    EXPECT_EQ(ActiveOf(*bowl), 0);
    for (int portion = 0; portion < 2; ++portion) bowl->addFood(nullptr);

    Vec2 mouth = dog->socketData.mouth->WorldPosition();
    HoldAt(*bowl->Draggable(), mouth);
    Step(40);
    EXPECT_EQ(ActiveOf(*bowl), 1);
    MoveTo(*bowl->Draggable(), {60, 4});
    Step(120);
    EXPECT_EQ(ActiveOf(*bowl), 1);
    MoveTo(*bowl->Draggable(), mouth);
    Step(100);
    EXPECT_FALSE(bowl->hasFood());
}

TEST_F(Pets, DrinkTheirBowlEmptyAndItFillsWhenLetGo) {
    Ref<ZDEPetController> dog = Pet("PetDog");
    Ref<ZDEPetWaterBowl> bowl = Put<ZDEPetWaterBowl>("PetWaterBowl", {62, 1});
    Vec2 finger = HoldAt(*bowl->Draggable(), dog->socketData.mouth->WorldPosition());
    Step(400);
    EXPECT_TRUE(bowl->IsEmpty());
    Touch(FingerAction::Up, finger);
    Step(30);
    Carry(*bowl->Draggable(), {60, 1});
    Step(59);
    EXPECT_NEAR(bowl->scale, 0.5f, 0.08f) << "one refill, although it was let go twice";
    Step(70);
    EXPECT_TRUE(bowl->IsFilled());
}
