#include "engine/render/order/SortingGroup.h"
#include "game/core/objects/Goal.h"
#include "game/core/sockets/ZDHoverDetect.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDObjectsSocket.h"
#include "game/core/sockets/ZDTaggedSensitiveTarget.h"
#include "tests/game/Playroom.h"

class Regions : public Playroom {
protected:
    ZDHovering& Mouth(const char* name, Vec2 center, const char* tag = "DefaultHover\\CharMouth",
                      SceneObject* parent = nullptr) {
        SceneObject& object = Asleep(name, parent);
        object.SetLayer(PhysicsLayer::L_SOCKET);
        object.Place().SetWorldPosition({center, 0});
        auto& box = object.Add<BoxCollider>();
        box.SetSize({1, 1});
        box.SetTrigger(true);
        auto& hovering = object.Add<ZDHovering>();
        hovering.hoverTag.name = tag;
        object.SetActive(true);
        return hovering;
    }
    ZDDraggableObject& Food(const char* name, float x) {
        ZDDraggableObject& food = SleepingThing(name, x, 0.5f);
        food.hoverTags = {{.hoverTag = {"DefaultHover\\CharMouth"}}};
        food.SetActive(true);
        return food;
    }
    /// If a finger let go of it there now.
    Goal GoalOf(ZDDraggableObject& thing, Vec2 finger) {
        thing.Physics()->SetKinematic(true);
        Step(1);
        return Goal::At(finger, thing, false);
    }
};

namespace {
struct MouthDiary : Tracked {
    std::string text;
    void Enter(Object*, ZDDraggableObject*, Vec2) { text += "enter "; }
    void Hold(Object*, ZDDraggableObject*, Vec2) {
        if (!text.ends_with("hold ")) text += "hold ";
    }
    void Leave(Object*, ZDDraggableObject*, Vec2) { text += "leave "; }
    void Drop(Object*, ZDDraggableObject*, Vec2) { text += "drop "; }
    void Found(Object*, ZDHovering* region) { text += region ? "found " : "nothing "; }
    void Lost(Object*, ZDHovering* region) { text += region ? "lost " : "none "; }

    explicit MouthDiary(ZDHovering& mouth) {
        mouth.OnDraggableEnterRegion.Add(this, &MouthDiary::Enter);
        mouth.OnDraggableHoldHover.Add(this, &MouthDiary::Hold);
        mouth.OnDraggableLeaveRegion.Add(this, &MouthDiary::Leave);
        mouth.OnDraggableDropOverRegion.Add(this, &MouthDiary::Drop);
    }
    explicit MouthDiary(ZDHoverDetect& detector) {
        detector.OnOverHoverEnter.Add(this, &MouthDiary::Found);
        detector.OnOverHoverExit.Add(this, &MouthDiary::Lost);
    }
};
}

TEST_F(Regions, NoticeWhatFitsThem) {
    ZDHovering& mouth = Mouth("Mouth", {30, 5});
    ZDDraggableObject& food = Food("Food", 25);
    ZDDraggableObject& stone = Thing("Stone", 23, 0.5f);
    Step(5);
    MouthDiary diary(mouth);
    Press({25, 1}), Step(18), Move({25, 1}, {30, 5}), Step(30);
    EXPECT_EQ(diary.text, "enter hold ");
    EXPECT_NEAR(food.TimeHoverSocket(), 0.5f, 0.1f);
    Move({30, 5}, {34, 5}), Move({34, 5}, {30, 5}), Step(2);
    Lift({30, 5});
    EXPECT_EQ(diary.text, "enter hold leave enter hold leave drop ");
    diary.text.clear();
    Press({23, 1}), Step(18), Move({23, 1}, {30, 5}), Step(5), Lift({30, 5});
    EXPECT_EQ(diary.text, "") << "it has no mouth for stones";
    EXPECT_FALSE(stone.isMoving);
}

// What is let go at a present frees what was in that, and both look for their ground in the same moment.
TEST_F(Regions, LeaveInItsPlaceWhatFreesSomething) {
    struct Present : Tracked {
        Ref<ZDDraggableObject> gift;
        void Open(Object*, ZDDraggableObject*, Vec2) { gift->BeginDrop(); }
    } present;
    ZDDraggableObject& gift = Thing("Gift", 36, 6);
    gift.StayPut();
    present.gift = &gift;
    Mouth("Present", {30, 1.5f}).OnDraggableDropOverRegion.Add(&present, &Present::Open);
    ZDDraggableObject& food = Food("Food", 25);
    Step(5);
    Carry({25, 1}, {30, 1.7f});
    EXPECT_LT(gift.WorldPositionY(), 0.1f);
    EXPECT_GT(food.WorldPositionY(), 0.9f) << "the floor is that deep";
}

TEST_F(Regions, AreSensedByATip) {
    ZDHovering& mouth = Mouth("Mouth", {30, 5});
    ZDDraggableObject& spoon = SleepingThing("Spoon", 25, 0.5f);
    SceneObject& tip = SceneObject::Create("Tip", &spoon.Owner());
    tip.Place().SetPosition({-2, 0.5f});
    auto& detector = spoon.Owner().Add<ZDHoverDetect>();
    detector.targetPoint = &tip.Place();
    detector.castRadius = 0.1f;
    spoon.SetActive(true);
    Step(5);
    MouthDiary diary(detector);
    Press({25, 1}), Step(18), Move({25, 1}, {32, 5}), Step(30);
    EXPECT_EQ(diary.text, "none found ");
    EXPECT_EQ(detector.currentHovering.Get(), &mouth);
    EXPECT_NEAR(detector.hoverTime, 0.5f, 0.1f);
    Move({32, 5}, {36, 5});
    EXPECT_EQ(diary.text, "none found lost ");
    Lift({36, 5});
}

// Who gets a held thing when two regions lie over each other.
TEST_F(Regions, ChooseByTagThenFront) {
    ZDDraggableObject& food = Food("Food", 25);
    struct Case {
        const char* back;
        const char* front;
        bool related, frontWins;
    };
    const char* fits = "DefaultHover\\CharMouth";
    for (const Case& each : {Case{fits, "Other", true, false},
                             {fits, fits, true, true},
                             {"Other", fits, true, true},
                             {fits, "Other", false, true}}) {
        SceneObject& home = SceneObject::Create("Home", root);
        ZDHovering& back = Mouth("Back", {30, 5}, each.back, &home);
        ZDHovering& front = Mouth("Front", {30, 5}, each.front, each.related ? &home : nullptr);
        back.SetSortingOrder(1), front.SetSortingOrder(2);
        for (const std::vector<Ref<ISensitive>>& order : {std::vector<Ref<ISensitive>>{&back, &front}, {&front, &back}})
            EXPECT_EQ(ISensitive::GetSensitive(&food, {30, 5}, order).Get(), each.frontWins ? &front : &back)
                << each.back << " behind " << each.front;
        front.SetEnabled(false);
        EXPECT_EQ(ISensitive::GetSensitive(&food, {30, 5}, {&front, &back}).Get(), &back);
        DestroyNow(&home), DestroyNow(&front.Owner());
    }
    EXPECT_FALSE(ISensitive::GetSensitive(&food, {30, 5}, {}));
}

// Two pegs side by side, and a thing wide enough to touch both: it goes to the nearer one, or to the one that has room,
// whichever is drawn in front.
TEST_F(Regions, OfSocketsAlikeTheNearestWithRoomTakesAThing) {
    for (int inFront : {0, 1}) {
        ZDSocket* pegs[] = {&SleepingSocket("LeftPeg", {30, 5}), &SleepingSocket("RightPeg", {31, 5})};
        pegs[inFront]->SetSortingOrder(9);
        std::vector<ZDDraggableObject*> coats;
        for (float x : {23.f, 25.f}) {
            ZDDraggableObject& coat = SleepingThing("Coat", x, 0.5f, {2, 1});
            coat.socketTags = {{pegs[0]->socketTag, {}}};
            coat.Physics()->sweepType = ZDPhysics::SweepType::PhysicsCast;
            coat.SetActive(true);
            coats.push_back(&coat);
        }
        for (ZDSocket* peg : pegs) {
            peg->GoToAnchorX = peg->GoToAnchorY = true;
            peg->SetActive(true);
        }
        Step(5);
        Carry({23, 1}, {30.2f, 5.4f});
        EXPECT_EQ(coats[0]->CurrentSocketParent().Get(), pegs[0]);
        Carry({25, 1}, {30.2f, 5.4f});
        EXPECT_EQ(coats[1]->CurrentSocketParent().Get(), pegs[1]);
        for (ZDDraggableObject* coat : coats) DestroyNow(&coat->Owner());
        for (ZDSocket* peg : pegs) DestroyNow(&peg->Owner());
    }
}

// A tray goes onto a tray. One that is not in a finger touches its own place for trays, nearer than any other.
TEST_F(Regions, AThingIsNotKeptForItsOwnSocket) {
    ZDSocket& pile = SleepingSocket("Pile", {30, 5});
    ZDDraggableObject& tray = SleepingThing("Tray", 30.3f, 4.9f, {2, 1});
    tray.socketTags = {{pile.socketTag, {}}};
    ZDSocket& own = SleepingSocket("Own", {30.3f, 4.9f});
    own.Place().SetParent(&tray.Place());
    for (ZDSocket* socket : {&pile, &own}) socket->GoToAnchorX = socket->GoToAnchorY = true;
    pile.SetActive(true), own.SetActive(true), tray.SetActive(true);
    EXPECT_EQ(GoalOf(tray, {30.3f, 5.4f}).place.Get(), &pile);
}

// A coat hangs behind a basket, which may have a use for it. Right at its peg it goes back there.
TEST_F(Regions, AThingGoesBackWhereItLay) {
    for (bool frontTakesIt : {false, true})
        for (float aside : {0.f, 0.6f}) {
            ZDSocket &peg = SleepingSocket("Peg", {30, 5}),
                     &front = SleepingSocket("Front", {31, 5}, {2, 2}, "Miscs\\Other");
            front.Place().SetParent(&SceneObject::Create("Chair", root).Place());
            front.SetSortingOrder(9);
            ZDDraggableObject& coat = SleepingThing("Coat", 30 + aside, 5);
            coat.socketTags = {{peg.socketTag, {}}};
            if (frontTakesIt) coat.socketTags.push_back({front.socketTag, {}});
            for (ZDSocket* socket : {&peg, &front}) {
                socket->GoToAnchorX = socket->GoToAnchorY = true;
                socket->SetActive(true);
            }
            coat.SetActive(true);
            EXPECT_EQ(GoalOf(coat, {30.4f, 5}).place.Get(), aside == 0 || !frontTakesIt ? &peg : &front)
                << frontTakesIt;
            DestroyNow(&coat.Owner()), DestroyNow(&peg.Owner()), DestroyNow(&front.Place().Parent()->Owner());
        }
}

// A plate is put into the cupboard, over the bowl that stands there. What belongs into the bowl goes into it.
TEST_F(Regions, ADishKeepsNothingOffItsCupboard) {
    ZDSocket &cupboard = SleepingSocket("Cupboard", {30, 5}, {2, 2}, "Miscs\\Cupboard"),
             &rim = SleepingSocket("Rim", {30.5f, 5}, {1, 1}, "Miscs\\Bowl");
    ZDDraggableObject &bowl = SleepingThing("Bowl", 30.5f, 5), &thing = SleepingThing("Thing", 30, 5);
    rim.Place().SetParent(&bowl.Place());
    bowl.Place().SetParent(&cupboard.Place());
    cupboard.maxAcceptedItems = -1;
    thing.socketTags = {{cupboard.socketTag, {}}};
    for (ZDSocket* socket : {&rim, &cupboard}) socket->SetActive(true);
    bowl.SetActive(true), thing.SetActive(true);
    EXPECT_EQ(GoalOf(thing, {30.5f, 5}).place.Get(), &cupboard);
    thing.socketTags.push_back({rim.socketTag, {}});
    EXPECT_EQ(GoalOf(thing, {30.5f, 5}).place.Get(), &rim);
}

// Perfume touches the clothes and the hand that hangs before them; food is poured into a bowl from which a dog eats.
TEST_F(Regions, WhatAThingIsUsedOnUnderTheFingerComesFirst) {
    ZDSocket &clothes = SleepingSocket("Clothes", {30, 5}, {2, 2}, "Default\\CharOutfit"),
             &hand = SleepingSocket("Hand", {31, 4.5f}, {1, 1}, "Default\\CharLeftHand");
    ZDHovering &bowl = Mouth("Bowl", {34, 5}, "Pets\\FoodBowl"),
               &muzzle = Mouth("Muzzle", {34, 5}, "Animals\\AnimalMouth", &SceneObject::Create("Dog", root));
    ZDDraggableObject& thing = SleepingThing("Thing", 25, 0.5f, {3, 1});
    thing.Physics()->sweepType = ZDPhysics::SweepType::PhysicsCast;
    thing.socketTags = {{clothes.socketTag, {}, 0, true}, {hand.socketTag, {}}};
    thing.hoverTags = {{.hoverTag = bowl.hoverTag}};
    for (ZDSocket* socket : {&clothes, &hand}) socket->SetActive(true);
    thing.SetActive(true);
    hand.SetSortingOrder(9), muzzle.SetSortingOrder(9);
    for (const auto& [finger, winner] : {std::pair{Vec2{30, 4.5f}, &clothes.Owner()},
                                         {{31.2f, 4.5f}, &hand.Owner()},
                                         {{34, 5}, &bowl.Owner()},
                                         {{35, 5}, &bowl.Owner()}}) {
        thing.SetWorldPosition(finger);
        EXPECT_EQ(&GoalOf(thing, finger).over->Owner(), winner) << finger.x;
    }
}

// Held by its end, a loaf hangs over a plate that stands before two people, or right over the middle of a bin. The
// finger points at who is to have it.
TEST_F(Regions, AHandUnderTheFingerComesFirst) {
    struct Case {
        float finger;
        int taken;  // how many of the hands, from the left
        const char* winner;
        bool isBin = false;
    };
    for (const Case& each : {Case{30, 0, "Left"},
                             {30.5f, 0, "Right"},
                             {30, 1, "Right"},
                             {30, 2, "Plate"},
                             {31.5f, 0, "Plate"},
                             {30, 0, "Left", true}}) {
        ZDSocket &plate = SleepingSocket("Plate", {31, 5}, {3, 2}, "Miscs\\Plate"),
                 &left = SleepingSocket("Left", {30, 5}, {1, 1}, "Default\\CharLeftHand"),
                 &right = SleepingSocket("Right", {30.4f, 5}, {1, 1}, "Default\\CharRightHand");
        plate.SetSortingOrder(9);
        plate.GoToAnchorX = plate.GoToAnchorY = plate.animateScale = each.isBin;
        if (each.isBin) plate.SetWorldPosition({30.8f, 4.5f});
        plate.SetActive(true);
        ZDDraggableObject& doll = SleepingThing("Doll", 30.2f, 4.5f, {1.4f, 1});
        doll.socketTags = {{{"Default\\CharSitArea"}, {}}};
        for (ZDSocket* hand : {&left, &right}) {
            hand->Place().SetParent(&doll.Place());
            hand->SetActive(true);
        }
        doll.SetActive(true);
        doll.Physics()->SetKinematic(true);
        std::vector<ZDDraggableObject*> all{&doll};
        auto loaf = [&](float x) -> ZDDraggableObject& {
            ZDDraggableObject& thing = SleepingThing("Loaf", x, 0.5f, {2, 1});
            thing.socketTags = {{left.socketTag, {}}, {right.socketTag, {}}, {plate.socketTag, {}}};
            thing.Physics()->sweepType = ZDPhysics::SweepType::PhysicsCast;
            thing.SetActive(true);
            all.push_back(&thing);
            return thing;
        };
        ZDDraggableObject& given = loaf(25);
        for (int i = 0; i < each.taken; ++i) {  // by a baby, whom nobody drops for a loaf
            ZDDraggableObject& baby = loaf(40 + 3 * static_cast<float>(i));
            baby.socketTags.push_back(doll.socketTags.front());
            (i == 0 ? left : right).Receive(&baby);
        }
        Step(5);
        Carry({24.2f, 1}, {each.finger, 5});
        Ref<ZDSocket> holder = given.HoldingSocket();
        EXPECT_EQ(holder ? holder->Owner().name : "none", each.winner) << each.finger << " " << each.taken;
        for (ZDDraggableObject* thing : all) DestroyNow(&thing->Owner());
        DestroyNow(&plate.Owner());
    }
}

// Held by the face, a grown-up hangs far below the cushion to which the finger points.
TEST_F(Regions, ASeatUnderTheFingerTakesWhoHangsFromIt) {
    for (const char* front : {"Cushion", "Skateboard", "Curtain"}) {
        ZDSocket &cushion = SleepingSocket("Cushion", {30, 5}, {2, 2}, "Default\\CharSitArea"),
                 &board = SleepingSocket("Skateboard", {30, 2}, {2, 1}, "Default\\CharStandArea");
        SceneObject& window = SceneObject::Create("Window", root);
        ZDHovering& curtain = Mouth("Curtain", {30, 5}, "Miscs\\Barrier", &window);
        curtain.SetSortingOrder(9);
        cushion.SetActive(true);
        board.SetActive(front == board.Owner().name);
        curtain.SetActive(front == curtain.Owner().name);
        ZDDraggableObject& man = SleepingThing("Man", 25, 0.5f, {1, 4});
        man.socketTags = {{cushion.socketTag, {}}, {board.socketTag, {}}};
        man.Physics()->sweepType = ZDPhysics::SweepType::RaycastFromPivot;
        man.SetActive(true);
        Step(5);
        Carry({25, 3.5f}, {30, 5});
        Ref<ZDSocket> holder = man.HoldingSocket();
        EXPECT_EQ(holder ? holder->Owner().name : "Curtain", front);
        for (SceneObject* each : {&man.Owner(), &cushion.Owner(), &board.Owner(), &window}) DestroyNow(each);
    }
}

// Two children bathe together: whoever is brought to a friend who sits gets the nearest free place beside.
TEST_F(Regions, WhoIsLetGoOnAFriendSitsDownBeside) {
    for (auto [full, seat] : {std::pair{false, "Second"}, {true, "Third"}}) {
        SceneObject &tub = SceneObject::Create("Tub", root), &chair = SceneObject::Create("Chair", root);
        ZDSocket &first = SleepingSocket("First", {30, 5}, {2, 2}, "Default\\CharSitArea"),
                 &second = SleepingSocket("Second", {32, 5}, {2, 2}, "Default\\CharSitArea"),
                 &third = SleepingSocket("Third", {34, 5}, {2, 2}, "Default\\CharSitArea"),
                 &other = SleepingSocket("Other", {28, 5}, {2, 2}, "Default\\CharSitArea");
        for (ZDSocket* each : {&first, &second, &third, &other}) {
            each->Place().SetParent(each == &other ? &chair.Place() : &tub.Place());
            each->GoToAnchorX = each->GoToAnchorY = true;
            each->SetActive(true);
        }
        auto child = [&](float x) -> ZDDraggableObject& {
            ZDDraggableObject& doll = SleepingThing("Child", x, 0.5f);
            doll.socketTags = {{first.socketTag, {}}};
            doll.Physics()->sweepType = ZDPhysics::SweepType::RaycastFromPivot;
            doll.SetActive(true);
            return doll;
        };
        ZDDraggableObject &sitting = child(40), &neighbour = child(43), &coming = child(25);
        ZDHovering& face = Mouth("Face", {40, 2}, "DefaultHover\\CharMouth", &sitting.Owner());  // higher than the seat
        first.Receive(&sitting);
        if (full) second.Receive(&neighbour);
        Step(90);
        for (Vec2 finger : {Vec2{30, 5}, face.WorldPosition()}) {
            Carry(coming.WorldPosition() + Vec2{0, 0.5f}, finger);
            Ref<ZDSocket> holder = coming.HoldingSocket();
            EXPECT_EQ(holder ? holder->Owner().name : "none", seat) << finger.y;
        }
        Carry(coming.WorldPosition() + Vec2{0, 0.5f}, {30, 4.2f});
        EXPECT_EQ(coming.HoldingSocket(), nullptr) << "at the friend's shoes";
        for (SceneObject* each : {&coming.Owner(), &neighbour.Owner(), &tub, &chair}) DestroyNow(each);
    }
}

// A chair or basket before a shelf keeps nothing off it that it has no use for. A shut door does.
TEST_F(Regions, OnlyAShutDoorIsInTheWay) {
    ZDDraggableObject& cup = SleepingThing("Cup", 25, 0.5f);
    cup.socketTags = {{{"Toys\\Box"}, {}}};
    cup.SetActive(true);
    ZDSocket &shelf = SleepingSocket("Shelf", {30, 5}),
             &seat = SleepingSocket("Seat", {30, 5}, {2, 2}, "Default\\CharSitArea"),
             &basket = SleepingSocket("Basket", {30, 5}, {2, 2}, "Miscs\\Other");
    ZDHovering& door = Mouth("Door", {30, 5}, "Miscs\\Barrier");
    shelf.SetActive(true);
    for (ISensitive* front : std::initializer_list<ISensitive*>{&seat, &basket, &door}) {
        front->Place().SetParent(&SceneObject::Create("Furniture", root).Place());
        front->SetSortingOrder(9);
        for (ISensitive* each : std::initializer_list<ISensitive*>{&seat, &basket, &door})
            each->SetActive(each == front);
        EXPECT_EQ(GoalOf(cup, {30, 5}).place.Get(), front == &door ? nullptr : &shelf) << front->Owner().name;
    }
}

// A lock, say, that takes one key of many.
TEST_F(Regions, AListNarrowsASocket) {
    ZDSocket& lock = SleepingSocket("Lock", {30, 5});
    lock.maxAcceptedItems = -1;
    lock.Owner().Add<ZDObjectsSocket>().IDList.resize(1);
    lock.SetActive(true);
    auto key = [&](float x) -> ZDDraggableObject& {
        ZDDraggableObject& thing = SleepingThing("Key", x, 0.5f);
        thing.socketTags = {{lock.socketTag, {}}};
        thing.SetActive(true);
        return thing;
    };
    ZDDraggableObject &right = key(23), &wrong = key(25);
    lock.Owner().Get<ZDObjectsSocket>()->IDList[0].ObjectID = right.IdentifierID();
    Step(5);
    Carry({25, 1}, {30, 5}), Carry({23, 1}, {30, 5});
    EXPECT_TRUE(right.HaveASocketParent());
    EXPECT_FALSE(wrong.HaveASocketParent());
}

// A plate with two spots: each takes what is let go near it, the second throws out what it held.
TEST_F(Regions, SpotsNarrowASocket) {
    ZDSocket& plate = SleepingSocket("Plate", {30, 5}, {4, 2});
    plate.maxAcceptedItems = -1;
    plate.GoToAnchorX = plate.GoToAnchorY = true;
    std::vector<ZDTaggedSensitiveTarget*> spots;
    for (float x : {-1.f, 1.f}) {
        SceneObject& spot = SceneObject::Create("Spot", &plate.Owner());
        spot.Place().SetPosition({x, 0});
        auto& target = spot.Add<ZDTaggedSensitiveTarget>();
        target.targets = ZDSensitiveTargetBase::Socket;
        target.tagName.name = "Toys\\Box";
        target.discardLast = x > 0;
        spots.push_back(&target);
    }
    plate.SetActive(true);
    std::vector<ZDDraggableObject*> cakes;
    for (float x : {21.f, 23.f, 25.f, 27.f}) {
        ZDDraggableObject& cake = SleepingThing("Cake", x, 0.5f);
        cake.socketTags = {{{"Toys\\Box"}, {0, 0}}};
        cake.SetActive(true);
        cakes.push_back(&cake);
    }
    Step(5);
    Carry({21, 1}, {29, 5});
    EXPECT_EQ(cakes[0]->Place().Parent(), &spots[0]->Place());
    Carry({23, 1}, {31, 5});
    EXPECT_EQ(cakes[1]->Place().Parent(), &spots[1]->Place());
    Carry({25, 1}, {31, 5});
    EXPECT_EQ(cakes[2]->Place().Parent(), &spots[1]->Place());
    EXPECT_FALSE(cakes[1]->HaveASocketParent()) << "was to be thrown out";
    Carry({27, 1}, {30, 5.2f});
    EXPECT_FALSE(cakes[3]->HaveASocketParent()) << "no spot is there";
    EXPECT_EQ(plate.Count(), 2);
}
