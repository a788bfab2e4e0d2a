#include <functional>
#include "engine/device/App.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"
#include "tests/game/Playroom.h"

/// What else can happen to things while fingers hold them.
class Holding : public Playroom {
protected:
    static void Take(ZDDraggableObject& thing, int finger = 0) {
        const Vec2 at = thing.WorldPosition() + Vec2{0, 0.5f}, higher = at + Vec2{0, 0.5f};
        Press(at, finger), Move(at, higher, finger), Move(higher, at, finger);
        Step(18);
    }
    static void ExpectAtRest(ZDDraggableObject& thing) {
        EXPECT_FALSE(thing.isMoving);
        EXPECT_TRUE(thing.Physics()->Simulated());
        EXPECT_LE(thing.WorldPositionY(), 2.1f) << "hangs in the air";
        EXPECT_TRUE(thing.Place().Parent()) << "stands nowhere";
    }
};

TEST_F(Holding, EachFingerHasItsOwn) {
    ZDDraggableObject* things[] = {&Thing("A", 23, 0.5f), &Thing("B", 25, 0.5f), &Thing("C", 27, 0.5f)};
    Step(10);
    for (int finger : {0, 1, 2}) Press({23 + 2.f * static_cast<float>(finger), 1}, finger);
    Step(18);
    for (int i = 1; i <= 10; ++i) {
        for (int finger : {0, 1, 2})
            Fingers::Feed({finger,
                           FingerAction::Move,
                           {23 + 2.f * static_cast<float>(finger) + 0.5f * static_cast<float>(i), 1.5f},
                           true});
        Step();
    }
    Step(10);
    for (int finger : {0, 1, 2})
        EXPECT_NEAR(things[finger]->WorldPositionX(), 28 + 2.f * static_cast<float>(finger), 0.05f);
    Lift({30, 1.5f}, 1);  // the others stay in their fingers
    EXPECT_TRUE(things[0]->isMoving && !things[1]->isMoving && things[2]->isMoving);
    Lift({28, 1.5f}, 0), Lift({32, 1.5f}, 2);
    Step(60);
    for (ZDDraggableObject* thing : things) ExpectAtRest(*thing);
}

TEST_F(Holding, TwoFingersOnOneThing) {
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
    Step(10);
    Take(thing, 0);
    Press(thing.WorldPosition() + Vec2{0, 0.5f}, 1);
    Step(18);
    Lift({25, 1}, 0);
    Step(5);
    Lift({25, 1}, 1);
    Step(60);
    ExpectAtRest(thing);
}

// A gift appears where its bubble was, which is larger than the gift.
TEST_F(Holding, WhatIsHandedOverBesideTheFingerComesToIt) {
    ZDDraggableObject& gift = Thing("Gift", 25, 0.5f);
    Step(10);
    Press({30, 5});
    gift.SetWorldPosition({31.5f, 5});
    ZDCameraManager::Instance()->SetDraggable(0, &gift);
    Step(60);
    EXPECT_TRUE(gift.Physics()->DraggableCollider()->Contains({30, 5}));
    Move({30, 5}, {27, 5}), Step(5);
    EXPECT_TRUE(gift.Physics()->DraggableCollider()->Contains({27, 5}));
    Lift({27, 5});
}

// As small children take things. What can be tapped still waits for its drag when the second finger lands.
TEST_F(Holding, AGripOfTwoFingers) {
    struct Listener : Tracked {
        void Tapped(Object*, Vec2) {}
    } listener;
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {2, 2});
    thing.OnTapped.Add(&listener, &Listener::Tapped);
    Step(10);
    for (int between : {0, 5}) {
        Vec2 place = thing.WorldPosition(), first = place + Vec2{-0.8f, 1}, second = place + Vec2{0.8f, 1.5f};
        Fingers::Feed({0, FingerAction::Down, first, true});
        if (between > 0) Step(between);
        Press(second, 1);
        Step(18);
        for (int i = 1; i <= 20; ++i) {
            Vec2 way{0.2f * static_cast<float>(i), 0};
            Fingers::Feed({0, FingerAction::Move, first + way, true});
            Fingers::Feed({1, FingerAction::Move, second + way, true});
            const float before = thing.WorldPositionX();
            Step();
            EXPECT_LT(thing.WorldPositionX() - before, 0.3f) << between << ": it hops";
            if (i > 8) {
                EXPECT_NEAR(thing.WorldPositionX(), place.x + way.x, 0.01f) << between;
            }
        }
        Step(20);
        Lift(second + Vec2{4, 0}, 1);
        Lift(first + Vec2{4, 0}, 0);
        Step(60);
        ExpectAtRest(thing);
        EXPECT_NEAR(thing.WorldPositionX(), place.x + 4, 0.05f) << between;
    }
}

// With two hands on one doll, the second one must not pull at what lies behind her, nor at the room.
TEST_F(Holding, ASecondFingerReachesNothingBehind) {
    ZDDraggableObject &doll = Thing("Doll", 25, 0.5f, {2, 2}), &ball = Thing("Ball", 30, 0.5f);
    ZDDraggableObject& hat = Thing("Hat", 25, 2, {0.5f, 0.5f}, &doll.Owner());
    Step(10);
    Take(doll);
    Move({25, 1}, {30, 1});
    for (Vec2 at : {Vec2{30, 1}, Vec2{29.2f, 1.6f}}) {
        Press(at, 1), Step(18);
        EXPECT_FALSE(ball.isMoving);
        EXPECT_TRUE(ZDCameraManager::Instance()->InputsWithoutObjects().empty());
        Lift(at, 1);
    }
    Vec2 top = hat.WorldPosition() + Vec2{0, 0.25f};
    Press(top, 1), Move(top, top + Vec2{0, 0.5f}, 1);
    EXPECT_TRUE(hat.isMoving) << "it can be taken off";
    Lift(top, 1), Lift({30, 1});
}

// From one hand into the other, or to another child.
TEST_F(Holding, WhoStillHasAFingerOnItGetsIt) {
    struct Listener : Tracked {
        int ups = 0;
        void Up(Object*, Vec2) { ++ups; }
    } heard;
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {2, 2});
    thing.OnPointerUp.Add(&heard, &Listener::Up);
    Step(10);
    Press({24.5f, 1}, 0), Step(18);
    Move({24.5f, 1}, {29.5f, 6}, 0);
    Vec2 place = thing.WorldPosition();
    Press({30.5f, 6.5f}, 1), Press({35, 6}, 2);
    Lift({29.5f, 6}, 0);
    Step(5);
    EXPECT_TRUE(thing.isMoving);
    EXPECT_EQ(heard.ups, 0);
    EXPECT_LT((thing.WorldPosition() - place).Length(), 0.01f) << "it jumps";
    Press({30.5f, 6}, 0), Step(18);  // back again
    Move({30.5f, 6.5f}, {31, 6.5f}, 1);
    EXPECT_NEAR(thing.WorldPositionX(), place.x + 0.5f, 0.01f);
    Lift({31, 6.5f}, 1);
    EXPECT_TRUE(thing.isMoving);
    Press({30.5f, 6.5f}, 1), Move({30.5f, 6.5f}, {34, 6.5f}, 1);  // it leaves the thing
    Lift({30.5f, 6}, 0);
    EXPECT_EQ(heard.ups, 1);
    Lift({34, 6.5f}, 1), Lift({35, 6}, 2);
    Step(60);
    ExpectAtRest(thing);
}

// Whether they carry it or only touch it.
TEST_F(Holding, OfThreeFingersTheLastOneLetsGo) {
    struct Listener : Tracked {
        int ups = 0, taps = 0;
        void Up(Object*, Vec2) { ++ups; }
        void Tapped(Object*, Vec2) { ++taps; }
    };
    const int orders[][3] = {{0, 1, 2}, {0, 2, 1}, {1, 0, 2}, {2, 1, 0}};
    for (bool isCarried : {false, true})
        for (const auto& order : orders) {
            Listener heard;
            ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {3, 2});
            thing.OnPointerUp.Add(&heard, &Listener::Up);
            thing.OnTapped.Add(&heard, &Listener::Tapped);
            Step(10);
            if (isCarried) Take(thing);
            else Press({25, 1}, 0);
            Press({24, 1.2f}, 1), Press({26, 1.2f}, 2);
            const Vec2 place = thing.WorldPosition(), places[] = {{25, 1}, {24, 1.2f}, {26, 1.2f}};
            for (int finger : order) {
                EXPECT_TRUE(isCarried ? thing.isMoving : thing.IsPressed());
                EXPECT_LT((thing.WorldPosition() - place).Length(), 0.01f) << "it jumps";
                Lift(places[finger], finger), Step(5);
            }
            EXPECT_FALSE(thing.isMoving || thing.IsPressed());
            EXPECT_EQ(heard.ups, isCarried);
            EXPECT_EQ(heard.taps, !isCarried) << "fingertips that land together are one tap";
            Step(60);
            ExpectAtRest(thing);
            DestroyNow(&thing.Owner());
        }
}

// It is as good a holder there as on the ground, and keeps what it got.
TEST_F(Holding, WhatHangsInAFingerTakesWhatAnotherOneBrings) {
    auto holder = [&](const char* name, float x) -> ZDDraggableObject& {
        ZDDraggableObject& thing = SleepingThing(name, x, 0.5f, {2, 2});
        ZDSocket& hand = SleepingSocket((std::string(name) + "Hand").c_str(), {x, 2.2f}, {1, 1});
        hand.GoToAnchorX = hand.GoToAnchorY = true;
        hand.Place().SetParent(&thing.Place());
        hand.SetActive(true);
        thing.socketTags = {{{"Toys\\Box"}, {}}};
        thing.SetActive(true);
        return thing;
    };
    auto hand = [](ZDDraggableObject& thing) { return thing.Owner().Below<ZDSocket>(); };
    ZDDraggableObject &a = holder("A", 25), &b = holder("B", 35);
    Step(10);
    Take(b, 1), Take(a, 0);
    Move({25, 1}, {25, 4}, 0);
    Move({35, 1}, {25, 5.2f}, 1);
    Step(10);
    EXPECT_EQ(b.SocketBelow(), hand(a));
    EXPECT_GT(b.SortingOrder(), a.SortingOrder()) << "what is given is not seen";
    Lift({25, 5.2f}, 1);
    EXPECT_EQ(b.HoldingSocket(), hand(a));
    Move({25, 4}, {30, 4}, 0), Step(20);
    Lift({30, 4}, 0);
    Step(60);
    ExpectAtRest(a);
    EXPECT_EQ(b.HoldingSocket(), hand(a));
    EXPECT_NEAR(b.WorldPositionX(), 30, 0.1f);

    // Each is over the other, and both fingers lift at once.
    hand(a)->Discard(&b);
    b.SetWorldPosition({35, 2}), b.BeginDrop();
    Step(60);
    Vec2 grips[] = {hand(a)->WorldPosition(), hand(b)->WorldPosition()};
    for (int finger : {0, 1}) Press(grips[finger], finger);
    Step(18);
    for (int finger : {0, 1}) Move(grips[finger], {32, 5}, finger);
    Step(10);
    EXPECT_EQ(a.SocketBelow(), hand(b));
    EXPECT_EQ(b.SocketBelow(), hand(a));
    for (int finger : {0, 1}) Fingers::Feed({finger, FingerAction::Up, {32, 5}, true});
    Step(60);
    EXPECT_EQ(hand(a)->Count() + hand(b)->Count(), 1);
    ExpectAtRest(hand(a)->Count() > 0 ? a : b);
}

// Whatever takes the thing out of the finger, another finger can take the thing, and the first one is free again.
TEST_F(Holding, EndsInOrder) {
    struct Case {
        const char* what;
        std::function<void(ZDDraggableObject&)> happens;
    };
    const Case cases[] = {
        {"destroyed", [](ZDDraggableObject& thing) { DestroyNow(&thing.Owner()); }},
        {"destroyed later", [](ZDDraggableObject& thing) { Destroy(&thing.Owner()); }},
        {"switched off",
         [](ZDDraggableObject& thing) { thing.Owner().SetActive(false), Step(2), thing.Owner().SetActive(true); }},
        {"dropped", [](ZDDraggableObject&) { ZDCameraManager::Instance()->DropAllObjects(); }},
        {"finger lost", [](ZDDraggableObject&) { Fingers::CancelAll(); }},
        {"room changed",
         [](ZDDraggableObject&) {
             ZDCameraManager::Instance()->GoToRoom("Start", 0, 0), Step(30),
                 ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
         }},
        {"paused",
         [](ZDDraggableObject&) {
             App::Pause(), Step(2), App::Resume(), Step(60), ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
         }},
    };
    for (int i = 0; i < 2 * static_cast<int>(std::size(cases)); ++i) {
        const Case& each = cases[i / 2];
        const bool restsAnother = i % 2 == 1;
        SCOPED_TRACE(each.what);
        Ref<ZDDraggableObject> thing = &Thing("Thing", 25, 0.5f);
        Step(10);
        Take(*thing);
        Move({25, 1}, {25, 6});
        if (restsAnother) Press({25.3f, 6}, 1);
        each.happens(*thing);
        Step(3);
        Lift({25, 6});
        if (restsAnother) Lift({25.3f, 6}, 1);
        Step(200);
        if (thing) {
            ExpectAtRest(*thing);
            Vec2 at = thing->WorldPosition() + Vec2{0, 0.5f};
            Carry(at, {28, 1.5f});
            EXPECT_NEAR(thing->WorldPositionX(), 28, 0.1f) << "cannot be taken any more";
            DestroyNow(&thing->Owner());
        }
        ZDDraggableObject& next = Thing("Next", 25, 0.5f);
        Step(3);
        Carry({25, 1}, {27, 1.5f});
        EXPECT_NEAR(next.WorldPositionX(), 27, 0.1f) << "the finger takes nothing any more";
        DestroyNow(&next.Owner());
    }
}

// A glove, say, that leaves another one in the hand when it is let go.
TEST_F(Holding, WhatAReleaseHandsOverIsReleasedToo) {
    struct Giver : Tracked {
        Ref<ZDDraggableObject> gift;
        void Give(Object*, Vec2) {
            if (gift) ZDCameraManager::Instance()->SetDraggable(0, std::exchange(gift, nullptr));
        }
    } giver;
    for (bool dropsAll : {false, true}) {
        ZDDraggableObject &thing = Thing("Thing", 25, 0.5f), &gift = Thing("Gift", 30, 0.5f);
        gift.tapDelay = 0;
        Step(10);
        giver.gift = &gift;
        thing.OnPointerUp.Add(&giver, &Giver::Give);
        Take(thing);
        if (dropsAll) ZDCameraManager::Instance()->DropAllObjects();
        Lift({25, 1});
        Step(60);
        ExpectAtRest(thing), ExpectAtRest(gift);
        EXPECT_EQ(ZDCameraManager::Instance()->GetNumberOfInputs(), 0);
        DestroyNow(&thing.Owner()), DestroyNow(&gift.Owner());
    }
}

TEST_F(Holding, AFaultyThingKeepsNoOtherInTheAir) {
    struct Faulty : Tracked {
        void Hold(Object*, Vec2) { throw std::runtime_error("hold"); }
    } faulty;
    ZDDraggableObject &bad = Thing("Bad", 25, 0.5f), &good = Thing("Good", 30, 0.5f);
    Step(10);
    Take(bad, 0), Take(good, 1);
    Move({30, 1}, {30, 5}, 1);
    bad.OnPointerHold.Add(&faulty, &Faulty::Hold);
    Lift({30, 5}, 1);
    Step(60);
    ExpectAtRest(good);
    Lift({25, 1}, 0);
    Step(60);
    ExpectAtRest(bad);
}

// Code puts it into a socket while a finger has it, near that socket or right over it.
TEST_F(Holding, EndsInASocket) {
    ZDSocket& socket = SleepingSocket("Box", {30, 5});
    socket.GoToAnchorX = socket.GoToAnchorY = true;
    socket.SetActive(true);
    ZDDraggableObject& thing = SleepingThing("Thing", 25, 0.5f);
    thing.socketTags = {{{"Toys\\Box"}, {}}};
    thing.SetActive(true);
    Step(10);
    for (Vec2 at : {Vec2{26, 4}, Vec2{30, 5}}) {
        Take(thing);
        Move(thing.WorldPosition() + Vec2{0, 0.5f}, at);
        EXPECT_TRUE(socket.Receive(&thing));
        Move(at, {27, 4});
        Lift({27, 4});
        EXPECT_EQ(thing.WorldPosition(), (Vec2{30, 5}));
        EXPECT_EQ(socket.Count(), 1);
        Carry({30, 5.5f}, {25, 1});
        EXPECT_EQ(socket.Count(), 0);
        ExpectAtRest(thing);
    }
}

// Whatever code does with a thing that is held over a socket, that socket does not get it and stops sensing it.
TEST_F(Holding, CodeTakesItWithoutARelease) {
    struct Listener : Tracked {
        int received = 0, downs = 0, ups = 0, taps = 0;
        void Received(Object*, ZDDraggableObject*) { ++received; }
        void Down(Object*, Vec2) { ++downs; }
        void Up(Object*, Vec2) { ++ups; }
        void Tapped(Object*, Vec2) { ++taps; }
    };
    ZDSocket &below = SleepingSocket("Below", {30, 5}), &other = SleepingSocket("Other", {34, 5});
    other.GoToAnchorX = other.GoToAnchorY = true;
    below.SetActive(true), other.SetActive(true);
    struct Case {
        const char* what;
        std::function<void(ZDDraggableObject&)> happens;
        int ups;
    };
    const Case cases[] = {
        {"switched off", [](ZDDraggableObject& thing) { thing.SetActive(false); }, 0},
        {"disabled", [](ZDDraggableObject& thing) { thing.SetEnabled(false); }, 1},
        {"received", [&](ZDDraggableObject& thing) { other.Receive(&thing); }, 1},
        {"out of play", [](ZDDraggableObject& thing) { thing.DestroyMe(); }, 1},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Listener heard;
        ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
        thing.socketTags = {{{"Toys\\Box"}, {}}};
        below.OnBeforeReceivedObject.Add(&heard, &Listener::Received);
        thing.OnPointerDown.Add(&heard, &Listener::Down);
        thing.OnPointerUp.Add(&heard, &Listener::Up);
        thing.OnTapped.Add(&heard, &Listener::Tapped);
        Step(10);
        Take(thing);
        Move({25, 1}, {30, 5});
        each.happens(thing);
        const bool isAway = thing.Active() && !thing.Physics()->Simulated();  // a save brings it home first
        EXPECT_TRUE(isAway || thing.Place().Parent()) << "a save would find it in no room";
        Step(30);
        Lift({30, 5});
        EXPECT_EQ(heard.received, 0);
        EXPECT_EQ(heard.downs, 1);
        EXPECT_EQ(heard.ups, each.ups);
        EXPECT_TRUE(below.sensedObjects.empty());

        ZDPoolManager::Instance()->BeforeSave();  // shows at once what left play
        thing.SetActive(true), thing.SetEnabled(true);
        Step(120);
        EXPECT_LT(thing.SortingOrder(), 32000);
        Vec2 place = thing.WorldPosition(), corner = place + Vec2{0.4f, 0.9f};
        Press(corner), Lift(corner);
        EXPECT_EQ(heard.taps, 1);
        Press(corner), Step(18);
        EXPECT_LT((thing.WorldPosition() - place).Length(), 0.02f) << "it jumps to the former grip";
        Lift(corner);
        DestroyNow(&thing.Owner());
    }
}

// She stands before a ball, and would step aside from it if she were put down there.
TEST_F(Holding, WhoIsPressedAndNotCarriedLooksForNoOtherPlace) {
    root->Add<ZDRoom>().RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    Thing("Ball", 30, 0.5f).Physics()->SetKinematic(true);
    ZDDraggableObject& doll = Thing("Doll", 30, 0, {2, 3});
    Step(60);
    const Vec2 place = doll.WorldPosition(), finger{30, 2}, trembling{30.05f, 2.05f};
    const std::pair<const char*, std::function<void()>> presses[] = {
        {"one finger", [&] { Press(finger), Step(60), Move(finger, trembling), Lift(trembling); }},
        {"a quick finger",
         [&] {
             Press(finger), Lift(finger + Vec2{0, 0.3f});
         }},
        {"two fingers",
         [&] { Press(finger), Press(trembling, 1), Step(60), Lift(finger), Step(20), Lift(trembling, 1); }},
        {"a save",
         [&] {
             Press(finger), Step(60), Move(finger, trembling);
             ZDSharing& sharing = ZDSharing::Instance();
             sharing.beforeSave = true;
             sharing.onBeforeSave.Raise();
             sharing.beforeSave = false;
             Lift(trembling);
         }},
    };
    for (const auto& [name, press] : presses) {
        press();
        Step(200);
        EXPECT_LT((doll.WorldPosition() - place).Length(), 0.01f) << name << ": " << doll.WorldPositionX();
    }
    Carry(finger, finger + Vec2{0.5f, 0});
    Step(200);
    EXPECT_GT(std::abs(doll.WorldPositionX() - place.x), 0.75f) << "she hides the ball after all";
}

// A marble that hangs wholly below the shelf's edge would belong to the floor, and be lost behind the shelf.
TEST_F(Holding, WhatIsPressedAndLetGoALittleLowerStaysOnItsShelf) {
    SceneObject& shelf = Shelf("Shelf", 26, 32, 4);
    ZDDraggableObject& marble = Thing("Marble", 29, 4, {0.2f, 0.2f});
    marble.BeginDrop();
    Step(60);
    ASSERT_EQ(marble.Place().Parent(), &shelf.Place());
    const Vec2 place = marble.WorldPosition(), finger{29, 4.1f}, lower{29, 3.82f};
    Press(finger), Step(30), Move(finger, lower);
    Lift(lower), Step(60);
    EXPECT_EQ(marble.Place().Parent(), &shelf.Place());
    EXPECT_LT((marble.WorldPosition() - place).Length(), 0.02f);
}

// A gown that is tugged by its hem folds up and comes to the finger, where somebody else could wear it. A toy hangs
// above the finger.
TEST_F(Holding, WhatIsPutBackWhereItWasTakenLiesWhereItLay) {
    struct Folding : Tracked {
        void FoldUp(Object* sender, Vec2) {
            auto& top =
                dynamic_cast<BoxCollider&>(*dynamic_cast<ZDDraggableObject&>(*sender).Physics()->DraggableCollider());
            top.SetSize({1, 1}), top.SetOffset({0, 3.5f});
        }
    } folding;
    ZDSocket &peg = SleepingSocket("Peg", {30, 4}), &beside = SleepingSocket("Beside", {30.5f, 4.3f});
    ZDDraggableObject &gown = SleepingThing("Gown", 25, 0.5f, {1, 4}), &toy = SleepingThing("Toy", 35, 0.5f);
    beside.SetSortingOrder(9);
    for (ZDSocket* place : {&peg, &beside}) place->GoToAnchorX = place->GoToAnchorY = true, place->SetActive(true);
    gown.socketTags = {{peg.socketTag, {}}};
    gown.OnPointerDown.Add(&folding, &Folding::FoldUp);
    toy.draggableOffset = {0, 1};
    gown.SetActive(true), toy.SetActive(true);
    ASSERT_TRUE(peg.Receive(&gown));
    toy.BeginDrop();
    Step(60);
    for (ZDDraggableObject* thing : {&gown, &toy}) {
        const Vec2 place = thing->WorldPosition(), grip = place + Vec2{0, 0.3f}, aside = grip + Vec2{0, 0.5f};
        Press(grip), Move(grip, aside), Move(aside, grip), Step(60);
        EXPECT_GT((thing->WorldPosition() - place).Length(), 0.2f) << thing->Owner().name;
        Lift(grip), Step(60);
        EXPECT_LT((thing->WorldPosition() - place).Length(), 0.02f) << thing->Owner().name;
    }
    EXPECT_EQ(gown.HoldingSocket(), &peg);
}

// However long it lasts, and although a child's finger trembles, a press is a tap until the finger has moved. The thing
// stays where it is, also in a socket.
TEST_F(Holding, AFingerThatHasMovedCarriesAndAnyOtherTaps) {
    struct Listener : Tracked {
        int taps = 0, drags = 0;
        void Tapped(Object*, Vec2) { ++taps; }
        void Up(Object*, Vec2) { ++drags; }
    };
    ZDSocket& row = SleepingSocket("Row", {30, 5});
    row.GoToAnchorX = row.GoToAnchorY = true;
    row.SetActive(true);
    ZDDraggableObject &loose = Thing("Loose", 25, 0.5f), &kept = SleepingThing("Kept", 30, 5);
    kept.socketTags = {{{"Toys\\Box"}, {}}};
    kept.SetActive(true);
    Step(10);
    ASSERT_TRUE(row.Receive(&kept));
    Step(60);
    for (ZDDraggableObject* thing : {&loose, &kept}) {
        Listener heard;
        thing->draggableScale = 10;
        thing->OnTapped.Add(&heard, &Listener::Tapped);
        thing->OnPointerUp.Add(&heard, &Listener::Up);
        const Vec2 place = thing->WorldPosition(), finger = place + Vec2{0, 0.4f};
        Transform* const home = thing->Place().Parent();
        for (int frames : {0, 14, 15, 16, 36, 72, 300}) {
            heard.taps = heard.drags = 0;
            Press(finger);
            for (int i = 1; i <= frames; ++i)
                Fingers::Feed({0, FingerAction::Move, finger + Vec2{0.03f * static_cast<float>(i % 2), 0}, true}),
                    Step();
            if (frames == 14) {
                EXPECT_GT(thing->Sprites()->Scale().x, 1) << "it does not feel the finger";
            }
            Lift(finger);
            Step(60);
            EXPECT_EQ(heard.taps, 1) << frames;
            EXPECT_EQ(heard.drags, 0) << frames;
            EXPECT_EQ(thing->WorldPosition(), place) << frames;
            EXPECT_EQ(thing->Place().Parent(), home) << frames;
            EXPECT_EQ(thing->Sprites()->Scale(), (Vec2{1, 1})) << frames;
        }
        heard.taps = 0;
        Press(finger), Step(60);
        for (int i = 0; i < 8; ++i) {
            const float before = thing->WorldPositionX();
            Fingers::Feed({0, FingerAction::Move, finger + Vec2{0.5f, 0}, true}), Step();
            EXPECT_LT(thing->WorldPositionX() - before, 0.1f) << "it hops";
        }
        EXPECT_NEAR(thing->WorldPositionX(), place.x + 0.5f, 0.01f) << "with the way that the finger has made";
        Lift(finger + Vec2{0.5f, 0});
        EXPECT_EQ(heard.taps, 0);
        EXPECT_EQ(heard.drags, 1);
    }
}

// As a cape that hangs smaller on its hook. However fast the taps come, it ends as large as it was.
TEST_F(Holding, WhatASocketKeepsAtAnotherSizeBouncesAboutThatSize) {
    ZDSocket& hook = SleepingSocket("Hook", {30, 5});
    hook.GoToAnchorX = hook.GoToAnchorY = true;
    hook.SetActive(true);
    ZDDraggableObject& cape = SleepingThing("Cape", 30, 5);
    cape.socketTags = {{{"Toys\\Box"}, {}}};
    cape.SetActive(true);
    Step(10);
    ASSERT_TRUE(hook.Receive(&cape));
    Step(60);
    const Vec2 small{0.8f, 0.8f}, finger = cape.WorldPosition() + Vec2{0, 0.4f};
    cape.Sprites()->SetScale(small);
    for (int frames : {1, 5, 11, 13, 25, 27}) {
        float largest = 0;
        for (int tap = 0; tap < 8; ++tap) {
            Press(finger);
            for (int i = 0; i < frames; ++i) Step(), largest = std::max(largest, cape.Sprites()->Scale().x);
            Lift(finger);
        }
        EXPECT_GT(largest, 0.85f) << frames;
        EXPECT_LT(largest, 0.89f) << frames;
        ZDSharing::Instance().onBeforeSave.Raise();
        EXPECT_EQ(cape.Sprites()->Scale(), small) << frames << ", in a save";
        Step(60);
        EXPECT_EQ(cape.Sprites()->Scale(), small) << frames;
    }
}

// A save, a pause or a change of rooms lifts all fingers. That is no tap.
TEST_F(Holding, WhoeverIsLiftedByTheGameTapsNothing) {
    struct Listener : Tracked {
        int taps = 0;
        void Tapped(Object*, Vec2) { ++taps; }
    } heard;
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
    thing.draggableScale = 10;
    thing.OnTapped.Add(&heard, &Listener::Tapped);
    Step(10);
    for (int frames : {3, 60})
        for (auto lift : {+[] { ZDCameraManager::Instance()->DropAllObjects(); }, +[] { Fingers::CancelAll(); }}) {
            Press({25, 1}), Step(frames);
            lift();
            Step(30), Lift({25, 1});
            EXPECT_EQ(heard.taps, 0);
            EXPECT_EQ(thing.Sprites()->Scale(), (Vec2{1, 1}));
        }
    Press({25, 1}), Lift({25, 1});
    EXPECT_EQ(heard.taps, 1);
}

// What the code gives a new place while a finger presses it stays there, wherever that finger goes.
TEST_F(Holding, APressYieldsToCode) {
    ZDSocket& socket = SleepingSocket("Box", {34, 5});
    socket.GoToAnchorX = socket.GoToAnchorY = true;
    socket.SetActive(true);
    const std::pair<const char*, std::function<void(ZDDraggableObject&)>> cases[] = {
        {"received", [&](ZDDraggableObject& thing) { socket.Receive(&thing); }},
        {"out of play", [](ZDDraggableObject& thing) { thing.DestroyMe(); }},
        {"switched off", [](ZDDraggableObject& thing) { thing.SetActive(false), thing.SetActive(true); }},
    };
    for (const auto& [what, happens] : cases) {
        ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
        thing.socketTags = {{{"Toys\\Box"}, {}}};
        Step(10);
        Press({25, 1}), Step(10);
        EXPECT_TRUE(thing.IsPressed());
        happens(thing);
        Step(30);
        const Vec2 place = thing.WorldPosition();
        Move({25, 1}, {30, 1}), Lift({30, 1}), Step(30);
        EXPECT_FALSE(thing.IsPressed() || thing.isMoving) << what;
        EXPECT_EQ(thing.WorldPosition(), place) << what;
        DestroyNow(&thing.Owner());
    }
}

// The first of two fingertips lifts, or rests; the other one moves on, and carries it.
TEST_F(Holding, WhoHasAFingerOnItWhenItMovesCarriesIt) {
    for (bool firstLifts : {true, false}) {
        ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {2, 2});
        Step(10);
        Press({24.5f, 1}, 0), Press({25.5f, 1.2f}, 1), Step(10);
        if (firstLifts) Lift({24.5f, 1}, 0), Step(5);
        EXPECT_FALSE(thing.isMoving);
        Move({25.5f, 1.2f}, {30.5f, 1.2f}, 1), Step(8);
        EXPECT_TRUE(thing.isMoving);
        EXPECT_NEAR(thing.WorldPositionX(), 30, 0.1f) << "with the spot that this finger has taken";
        Lift({30.5f, 1.2f}, 1);
        if (!firstLifts) Lift({24.5f, 1}, 0);
        Step(60);
        ExpectAtRest(thing);
        DestroyNow(&thing.Owner());
    }
}

// The other child slides the room, or goes next door. What is pressed stays behind, and comes to no finger later.
TEST_F(Holding, WhatTheRoomTakesFromTheFingerIsGivenUp) {
    const std::function<void()> moves[] = {[] {
                                               Press({35, 6}, 1), Move({35, 6}, {31, 6}, 1), Lift({31, 6}, 1);
                                           },
                                           [] { ZDCameraManager::Instance()->GoToRoom("Start", 0, 0); }};
    for (const auto& slides : moves) {
        ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
        Step(60);
        ZDDraggableObject& thing = Thing("Thing", 28, 0.5f);
        Step(10);
        const Vec2 place = thing.WorldPosition(), finger = OnScreen(place + Vec2{0, 0.5f});
        Fingers::Feed({0, FingerAction::Down, finger}), Step(10);
        EXPECT_TRUE(thing.IsPressed());
        slides();
        for (int i = 1; i <= 20; ++i) Fingers::Feed({0, FingerAction::Move, finger + Vec2{10.f * i, 0}}), Step();
        EXPECT_FALSE(thing.IsPressed() || thing.isMoving);
        Fingers::Feed({0, FingerAction::Up, finger}), Step(30);
        EXPECT_LT((thing.WorldPosition() - place).Length(), 0.02f);
        DestroyNow(&thing.Owner());
    }
}

// As long as it is in view it comes to the finger that pulls it. The way of the room is no throw.
TEST_F(Holding, WhatTheRoomLeavesInViewComesToTheFinger) {
    for (int frames : {1, 30}) {
        ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
        ZDDraggableObject& thing = Thing("Thing", 30, 0.5f);
        Step(60);
        Vec2 finger = OnScreen(thing.WorldPosition() + Vec2{0, 0.5f}), other = OnScreen({35, 6});
        Fingers::Feed({0, FingerAction::Down, finger}), Fingers::Feed({1, FingerAction::Down, other}), Step(10);
        for (int i = 0; i < 10; ++i) Fingers::Feed({1, FingerAction::Move, other -= Vec2{30, 0}}), Step();
        Fingers::Feed({1, FingerAction::Up, other}), Step(frames);
        EXPECT_TRUE(thing.IsPressed());
        for (int i = 0; i < 8; ++i) Fingers::Feed({0, FingerAction::Move, finger += Vec2{0, 20}}), Step();
        Step(20);
        EXPECT_LT((OnScreen(thing.WorldPosition() + Vec2{0, 0.5f}) - finger).Length(), 40);
        Fingers::Feed({0, FingerAction::Up, finger}), Step(60);
        ExpectAtRest(thing);
        DestroyNow(&thing.Owner());
    }
}

// One glove of a pair is held, and the other finger pulls at the other one.
TEST_F(Holding, WhatIsHandedToOneFingerLeavesTheOther) {
    for (bool isCarried : {false, true}) {
        ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
        Step(10);
        if (isCarried) Take(thing, 0);
        else Press({25, 1}, 0);
        Press({32, 6}, 1);
        ZDCameraManager::Instance()->SetDraggable(1, &thing);
        Move({32, 6}, {34, 6}, 1), Move({25, 1}, {27, 1}, 0), Step(20);
        EXPECT_NEAR(thing.WorldPositionX(), 34, 1) << "it hangs at the finger that rested";
        Lift({27, 1}, 0), Step(5);
        EXPECT_TRUE(thing.isMoving);
        Lift({34, 6}, 1), Step(60);
        ExpectAtRest(thing);
        DestroyNow(&thing.Owner());
    }
}

// The top of a pile, or a cookie out of its jar.
TEST_F(Holding, WhatIsTakenOutComesToTheFingerThatMoves) {
    struct Giver : Tracked {
        Ref<ZDClickableObject> jar;
        Ref<ZDDraggableObject> gift;
        void Give(Object*, Vec2 at) {
            auto cameras = ZDCameraManager::Instance();
            if (gift && Fingers::HasMoved(cameras->FingerOn(jar.Get())))
                cameras->SetDraggable(jar, std::exchange(gift, nullptr), at);
        }
    };
    for (int moving : {0, 1}) {
        SceneObject& object = Asleep("Jar");
        object.SetLayer(PhysicsLayer::L_INTERACTIVE);
        object.Place().SetPosition({25, 4});
        auto& area = object.Add<BoxCollider>();
        area.SetSize({3, 3}), area.SetTrigger(true);
        auto& jar = object.Add<ZDClickableObject>();
        jar.actAsBackground = false;
        object.SetActive(true);
        Giver giver;
        giver.jar = &jar;
        ZDDraggableObject& gift = Thing("Gift", 40, 0.5f);
        giver.gift = &gift;
        jar.OnPointerDrag.Add(&giver, &Giver::Give);
        Step(10);
        const Vec2 places[] = {{24.2f, 4}, {25.8f, 4}};
        Press(places[0], 0), Step(10), Press(places[1], 1), Step(10);
        Move(places[moving], places[moving] + Vec2{0, 4}, moving), Step(20);
        EXPECT_NEAR(gift.WorldPositionY(), 8, 1.1f) << moving << ": the other finger, which never moved, gets it";
        for (int finger : {0, 1}) Lift(places[finger], finger);
        DestroyNow(&object), DestroyNow(&gift.Owner());
    }
}

// As buttons do. But fingertips that land together are one tap.
TEST_F(Holding, TapsBesideARestingFingerAreHeard) {
    struct Listener : Tracked {
        int taps = 0;
        void Tapped(Object*, Vec2) { ++taps; }
    } heard;
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {2, 2});
    thing.OnTapped.Add(&heard, &Listener::Tapped);
    Step(10);
    Press({24.5f, 1}, 0), Step(30);
    for (int tap : {1, 2}) {
        Press({25.5f, 1.2f}, 1), Step(3), Lift({25.5f, 1.2f}, 1), Step(30);
        EXPECT_EQ(heard.taps, tap);
    }
    Lift({24.5f, 1}, 0), Step(30);
    for (int first : {0, 1}) {
        heard.taps = 0;
        const Vec2 places[] = {{24.5f, 1}, {25.5f, 1.2f}};
        Press(places[0], 0), Press(places[1], 1), Step(3);
        Lift(places[first], first), Step(2), Lift(places[1 - first], 1 - first), Step(30);
        EXPECT_EQ(heard.taps, 1) << first;
    }
}

// What a finger presses in a basket goes with the basket, and doesn't come back to that finger.
TEST_F(Holding, WhatIsCarriedAwayFromUnderAFingerIsGivenUp) {
    ZDDraggableObject& basket = SleepingThing("Basket", 25, 0.5f, {4, 2});
    ZDSocket& inside = SleepingSocket("Inside", {24, 1}, {1, 1});
    inside.GoToAnchorX = inside.GoToAnchorY = true;
    inside.Place().SetParent(&basket.Place());
    inside.SetActive(true), basket.SetActive(true);
    ZDDraggableObject& pear = SleepingThing("Pear", 24, 0.6f, {0.8f, 0.8f});
    pear.socketTags = {{{"Toys\\Box"}, {}}};
    pear.SetActive(true);
    Step(10);
    ASSERT_TRUE(inside.Receive(&pear));
    pear.UpdateSorting(20000, SpriteLayer::S_INTERACTIVE);
    Step(60);
    const Vec2 finger = pear.WorldPosition() + Vec2{0, 0.4f}, edge{26.5f, 1};
    Press(finger, 0), Step(20);
    ASSERT_TRUE(pear.IsPressed());
    Press(edge, 1), Move(edge, edge + Vec2{6, 3}, 1), Step(10);
    EXPECT_FALSE(pear.IsPressed());
    Move(finger, finger + Vec2{0, 3}, 0), Step(10);
    EXPECT_EQ(pear.HoldingSocket().Get(), &inside) << "it flies back to the finger";
    Lift(finger, 0), Lift(edge + Vec2{6, 3}, 1);
}

TEST_F(Holding, AStillFingerCatchesWhatFalls) {
    ZDDraggableObject& cup = Thing("Cup", 28, 8);
    for (bool moves : {false, true}) {
        cup.StayPut();
        cup.SetWorldPosition({28, 8});
        cup.BeginDrop();
        Step(10);
        const Vec2 finger = cup.WorldPosition() + Vec2{0, 0.4f};
        Press(finger), Step(60);
        EXPECT_GT(cup.WorldPositionY(), finger.y - 1) << "it falls out from under the finger";
        const Vec2 end = moves ? finger + Vec2{2, 0} : finger;
        if (moves) Move(finger, end), Step(20);
        Lift(end), Step(120);
        ExpectAtRest(cup);
    }
}

// A grip at the very origin is one like any other.
TEST_F(Holding, WhatIsTakenAtItsOriginStaysUnderTheFinger) {
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
    Step(10);
    const Vec2 place = thing.WorldPosition();
    Press(place), Move(place, place + Vec2{5, 2}), Step(8);
    EXPECT_LT((thing.WorldPosition() - place - Vec2{5, 2}).Length(), 0.1f);
    Lift(place + Vec2{5, 2});
}

TEST_F(Holding, OneHookCanBeSilenced) {
    ZDDraggableObject& thing = SleepingThing("Thing", 25, 0.5f);
    auto& behaviour = thing.Owner().Add<ZDInteractive>();
    thing.SetActive(true);
    ASSERT_TRUE(thing.OnPointerUp.HasListeners());
    thing.OnPointerUp.Remove(&behaviour, &ZDInteractive::OnPointerUpHandler);
    EXPECT_FALSE(thing.OnPointerUp.HasListeners());
    EXPECT_TRUE(thing.OnPointerDown.HasListeners());
}
