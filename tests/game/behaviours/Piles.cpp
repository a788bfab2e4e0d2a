#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "game/behaviours/piles/IDish.h"
#include "game/behaviours/piles/ZDCStackInSocket.h"
#include "game/behaviours/piles/ZDEDisableStackable.h"
#include "game/behaviours/piles/ZDEStack.h"
#include "game/behaviours/piles/ZDEStackInSocket.h"
#include "game/behaviours/piles/ZDEStackSocket.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Holders.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

struct PlainDish : Component, IDish {
    Ref<ZDSocket> FoodSocket() override { return Owner().Below<ZDSocket>(); }
    bool IsServed() override { return FoodSocket() && FoodSocket()->Count() > 0; }
    static void Describe(TypeBuilder<PlainDish>& type) {
        type.Name("Tests", "Piles.PlainDish");
        type.Base<Component, IDish>();
    }
};
template struct Registered<PlainDish>;

class Piles : public Playroom {
protected:
    Complaints complaints;
    std::vector<ZDEStackable*> plates;

    void TearDown() override {
        EXPECT_EQ(complaints.text, "");
        Playroom::TearDown();
    }

    /// One unit wide and 0.4 high, on the floor, with a socket for food.
    ZDEStackable& Plate(float x, const char* kind = "plate") {
        ZDDraggableObject& thing = SleepingThing("Plate", x, 1, {1, 0.4f}, floor);
        thing.Physics()->SetKinematic(true);
        thing.socketTags = {{{"Toys\\Box"}, {}}};
        ZDSocket& food = SleepingSocket("Food", {x, 1.4f}, {1, 0.4f}, "Food\\Plate");
        food.Owner().Add<Body>().SetBodyType(BodyType::Kinematic);
        food.Place().SetParent(&thing.Sprites()->Place());
        food.SetActive(true);
        auto& plate = thing.Owner().Add<ZDEStackable>();
        plate.ID = kind, plate.stackCheckDistance = 0.5f;
        thing.Owner().Add<PlainDish>();
        thing.Owner().Add<ZDEDisableStackable>();
        thing.SetActive(true);
        Step();
        return *plates.emplace_back(&plate);
    }
    ZDEStackable& Pile(float x, int height) {
        ZDEStackable& bottom = Plate(x);
        for (int i = 1; i < height; ++i) Plate(50).AddToStackParent(&bottom, nullptr);
        Step();
        return bottom;
    }
    template <class T> ZDSocket& Rack() {
        ZDSocket& rack = SleepingSocket("Rack", {30, 5}, {3, 3});
        rack.maxAcceptedItems = -1, rack.GoToAnchorX = rack.GoToAnchorY = true;
        rack.Owner().Add<T>();
        rack.SetActive(true);
        Step();
        return rack;
    }
    ZDDraggableObject& Serve(ZDEStackable& plate) {
        ZDDraggableObject& cake = Thing("Cake", 45, 1);
        Kit::MoveToSocket(&cake, plate.Owner().Below<ZDSocket>());
        return cake;
    }
    static Color Shown(ZDEStackable& plate) { return plate.Draggable()->Sprites()->MainSprite()->color; }
    /// Takes what stands on the floor at x by its lower edge, and holds its foot over the place.
    static void HoldOver(float x, Vec2 place, int finger = 0) {
        Press({x, 1.05f}, finger);
        Move({x, 1.05f}, place + Vec2{0, 0.05f}, finger);
        Step(10);
    }
    static void Bring(float x, Vec2 place) {
        HoldOver(x, place);
        Lift(place + Vec2{0, 0.05f});
        Step(90);
    }

    /// Each plate is in exactly one pile, at its place, and each bottom rests in the room within a finger's reach.
    void ExpectAllInOrder() {
        size_t counted = 0;
        for (ZDEStackable* plate : plates) {
            EXPECT_EQ(Shown(*plate), Color(1, 1, 1));
            if (plate->stackParent) continue;
            counted += 1 + plate->stack.size();
            EXPECT_TRUE(plate->Owner().Above<ZDPlacementCollider>() || Kit::SocketOf(*plate));
            EXPECT_TRUE(plate->Draggable()->Physics()->Simulated());
            if (plate->stackLimit >= 0) {
                EXPECT_LT(static_cast<int>(plate->stack.size()), plate->stackLimit);
            }
            float y = plate->WorldPositionY();
            for (const Ref<ZDEStackable>& member : plate->stack) {
                EXPECT_EQ(member->stackParent.Get(), plate);
                EXPECT_NEAR(member->WorldPositionX(), plate->WorldPositionX(), 0.001f);
                EXPECT_NEAR(member->WorldPositionY(), y += 0.3f, 0.001f);
                EXPECT_FALSE(member->Draggable()->Physics()->Simulated());
                EXPECT_EQ(member->Owner().Below<ZDSocket>()->Owner().Get<Body>()->IsSimulated(),
                          member == plate->stack.back());
            }
        }
        EXPECT_EQ(counted, plates.size());
    }
};

TEST_F(Piles, PlatesPileUpAndComeOffTheTop) {
    ZDEStackable &bottom = Plate(24), &second = Plate(26), &third = Plate(28);
    Heard joined(bottom.OnStack);
    HoldOver(26, {24.2f, 1.2f});
    EXPECT_EQ(Shown(second), second.selectedColor);
    Lift({24.2f, 1.25f});
    Step(10);
    Bring(28, {24, 3});  // falls onto it
    ASSERT_EQ(bottom.stack.size(), 2u);
    EXPECT_EQ(joined.count, 2);
    EXPECT_EQ(third.LocalPosition3(), Vec3(0, 0.6f, -0.02f));
    EXPECT_EQ(third.Draggable()->SortingOrder(), 1010);
    Step(60);
    EXPECT_EQ(bottom.WorldPositionY(), 1);

    Bring(24, {30, 1});
    EXPECT_NEAR(third.WorldPositionX(), 30, 0.01f);
    Carry({30, 1.8f}, {33, 1});
    EXPECT_NEAR(third.WorldPositionX(), 33, 0.01f);
    EXPECT_EQ(bottom.stack.size(), 1u);
    ExpectAllInOrder();
}

TEST_F(Piles, TheTopComesToTheFingerThatPulls) {
    for (int puller : {0, 1}) {
        ZDEStackable& bottom = Pile(24, 3);
        ZDDraggableObject& top = *bottom.stack.back()->Draggable();
        const Vec2 middle = top.WorldPosition() + Vec2{0, 0.2f},
                   places[] = {middle - Vec2{0.3f, 0}, middle + Vec2{0.3f, 0}};
        Press(places[0], 0), Step(20), Press(places[1], 1), Step(20);
        Move(places[puller], places[puller] + Vec2{8, 3}, puller), Step(20);
        EXPECT_EQ(bottom.stack.size(), 1u);
        EXPECT_NEAR(top.WorldPositionX(), places[puller].x + 8, 0.1f)
            << puller << ": the other finger, which never moved, gets it";
        Lift(places[1 - puller], 1 - puller);
        EXPECT_TRUE(top.isMoving);
        Lift(places[puller] + Vec2{8, 3}, puller), Step(90);
        ExpectAllInOrder();
        for (ZDEStackable* plate : std::exchange(plates, {})) DestroyNow(&plate->Owner());
    }
}

TEST_F(Piles, RulesForJoining) {
    struct Case {
        const char* what;
        int below, coming, limit;
        void (*change)(ZDEStackable& bottom);
        bool joins;
    } cases[] = {{"one more", 2, 1, 3, nullptr, true},
                 {"full", 3, 1, 3, nullptr, false},
                 {"a pair on one", 1, 2, 3, nullptr, true},
                 {"a pair on a pair", 2, 2, 3, nullptr, false},
                 {"another kind", 1, 1, -1, [](auto& bottom) { bottom.ID = "book"; }, false},
                 {"a lid", 2, 1, -1, [](auto& bottom) { bottom.stack[0]->canStackOnTopOfThis = false; }, false},
                 {"closed", 1, 1, -1, [](auto& bottom) { bottom.canStack = false; }, false},
                 {"too far aside", 1, 1, -1, [](auto& bottom) { bottom.SetWorldPositionX(23.49f); }, false},
                 {"on the board above", 1, 1, -1, [](auto& bottom) { bottom.SetWorldPositionY(1.9f); }, false}};
    for (const Case& each : cases) {
        ZDEStackable &bottom = Pile(24, each.below), &coming = Pile(27, each.coming);
        bottom.stackLimit = each.limit;
        if (each.change) each.change(bottom);
        Bring(27, {24, 1.2f});
        EXPECT_EQ(coming.IsMember(), each.joins) << each.what;
        ExpectAllInOrder();
        for (Ref<ZDEStackable> plate : std::vector<Ref<ZDEStackable>>(plates.begin(), plates.end()))
            if (plate) DestroyNow(&plate->Owner());
        plates.clear();
    }
}

TEST_F(Piles, EndsBelowTheNextBoard) {
    Shelf("Above", 20, 30, 2);
    ZDEStackable& bottom = Pile(24, 3);
    ZDSocket& rack = SleepingSocket("Rack", {24, 1});
    rack.SetActive(true);
    SceneObject& doll = Thing("Doll", 24, 1).Owner();
    struct Case {
        const char* what;
        SceneObject* under;
        bool hasRoom;
    } cases[] = {{"on the floor, before it", floor, true},
                 {"on a lower board", &Shelf("Below", 20, 30, 1), false},
                 {"in a cupboard", &rack.Owner(), false},
                 {"in somebody's hand", &doll, true}};
    for (const Case& each : cases) {
        bottom.Place().SetParent(&each.under->Place());
        EXPECT_TRUE(bottom.CheckStackLimit(-1)) << each.what;
        EXPECT_EQ(bottom.CheckStackLimit(0), each.hasRoom) << each.what;
    }
}

TEST_F(Piles, PrecisePlacementStandsOnTheOneBelow) {
    ZDEStackable &bottom = Plate(24), &second = Plate(26), &third = Plate(28);
    bottom.precisePlacement = true;
    second.stackHeightOffset = third.stackHeightOffset = 0.1f;
    second.AddToStackParent(&bottom, nullptr), third.AddToStackParent(&second, nullptr);
    Step();
    EXPECT_NEAR(third.WorldPositionY(), 2, 0.001f);
}

TEST_F(Piles, OnlyTheTopTakesFoodAndThenNoPlate) {
    ZDEStackable &bottom = Pile(24, 3), &spare = Plate(27);
    EXPECT_FALSE(Serve(*bottom.stack[0]).HaveASocketParent());
    ZDDraggableObject& cake = Serve(*bottom.stack[1]);
    EXPECT_FALSE(spare.AddToStackParent(&bottom, nullptr));
    Kit::MoveToSocket(&cake, spare.Owner().Below<ZDSocket>());
    Bring(27, {24, 1.2f});
    EXPECT_FALSE(spare.IsMember());
}

TEST_F(Piles, LeavingPlay) {
    ZDEStackable& bottom = Pile(24, 4);
    Heard left(bottom.OnUnstack), lastGone(plates[3]->Draggable()->OnDestroyEvent);
    plates[1]->Draggable()->DestroyMe();
    ZDPoolManager::Instance()->BeforeSave();  // brings it home at once
    Step(90);
    EXPECT_EQ(left.count, 1);
    ExpectAllInOrder();
    bottom.unstackWhenDestroyed = true;
    bottom.Draggable()->DestroyMe();
    ZDPoolManager::Instance()->BeforeSave();  // brings it home at once
    Step(90);
    EXPECT_EQ(lastGone.count, 1);
    EXPECT_TRUE(bottom.stack.empty());
    ExpectAllInOrder();
}

TEST_F(Piles, UnStackOfNoneTakesAllApart) {
    ZDEStackable& bottom = Pile(24, 3);
    Heard members(bottom.OnUnstack), piles(bottom.OnUnstackParent);
    EXPECT_TRUE(plates[1]->UnStack(nullptr).empty());
    EXPECT_EQ(members.count, 2);
    EXPECT_EQ(piles.count, 1);
    Step(90);
    ExpectAllInOrder();
}

TEST_F(Piles, TwoPlatesForTheLastPlace) {
    ZDEStackable& bottom = Plate(24);
    bottom.stackLimit = 2;
    Plate(26), Plate(28);
    HoldOver(26, {24, 1.2f}, 0), HoldOver(28, {24, 1.2f}, 1);
    Fingers::Feed({0, FingerAction::Up, {24, 1.25f}, true});
    Lift({24, 1.25f}, 1);
    Step(90);
    EXPECT_EQ(bottom.stack.size(), 1u);
    ExpectAllInOrder();
}

TEST_F(Piles, BottomIsSnatchedAsAPlateIsLetGo) {
    ZDEStackable &bottom = Plate(24), &late = Plate(26);
    HoldOver(26, {24, 1.3f});
    Fingers::Feed({1, FingerAction::Down, {24, 1.05f}, true});
    Lift({24, 1.35f});
    Move({24, 1.05f}, {28, 1.05f}, 1);
    Lift({28, 1.05f}, 1);
    Step(90);
    EXPECT_FALSE(late.stackParent);
    EXPECT_NEAR(bottom.WorldPositionX(), 28, 0.01f);
    ExpectAllInOrder();
}

TEST_F(Piles, TwoWildFingersLoseNothing) {
    for (int i = 0; i < 6; ++i) Plate(25 + 1.2f * static_cast<float>(i)).stackLimit = 4;
    Random lot(7);
    size_t highest = 0;
    for (int round = 0; round < 200 && !HasFailure(); ++round) {
        bool isDown[2] = {};
        Vec2 at[2];
        for (int frame = 0; frame < 40; ++frame) {
            for (int finger : {0, 1}) {
                if (lot.Value() < 0.4f) continue;
                FingerAction action = !isDown[finger]      ? FingerAction::Down
                                      : lot.Value() < 0.3f ? FingerAction::Up
                                                           : FingerAction::Move;
                if (action != FingerAction::Up)
                    at[finger] = plates[lot.Below(0, 6)]->WorldPosition() + Vec2{0, lot.Between(0.05f, 0.5f)};
                isDown[finger] = action != FingerAction::Up;
                Fingers::Feed({finger, action, at[finger], true});
            }
            Step();
        }
        Fingers::CancelAll();
        Step(150);
        SCOPED_TRACE(round);
        ExpectAllInOrder();
        for (ZDEStackable* plate : plates) highest = std::max(highest, plate->stack.size());
    }
    EXPECT_EQ(highest, 3u);
}

TEST_F(Piles, SaveFinishesAJoin) {
    ZDEStackable& bottom = Plate(24);
    Plate(26);
    HoldOver(26, {24, 1.2f});
    Lift({24, 1.25f});
    ZDSharing::Instance().onBeforeSave.Raise();
    EXPECT_EQ(bottom.stack.size(), 1u);
    ExpectAllInOrder();
}

TEST_F(Piles, SetUpErrorLeavesAPlainThing) {
    ZDEStackable& plate = Plate(24, "");
    EXPECT_NE(complaints.Take().find("unique ID string: Plate"), std::string::npos);
    EXPECT_FALSE(Plate(26).AddToStackParent(&plate, nullptr));
    Bring(24, {28, 1});
    EXPECT_NEAR(plate.WorldPositionX(), 28, 0.01f);
}

TEST_F(Piles, SocketTakesOnlySinglePlates) {
    ZDSocket& rack = Rack<ZDEStackSocket>();
    Pile(24, 2);
    ZDEStackable& single = Plate(26);
    Bring(24, {30, 5});
    EXPECT_EQ(rack.Count(), 0);
    Bring(26, {30, 5});
    EXPECT_FALSE(single.canStack);
    rack.DiscardAll();
    EXPECT_TRUE(single.canStack);
}

TEST_F(Piles, RackStacksAndClearsPlates) {
    ZDSocket& rack = Rack<ZDEStackInSocket>();
    ZDEStackable &first = Plate(22), &second = Plate(24), &book = Plate(26, "book");
    Heard cleared(Serve(second).OnDestroyEvent), joined(first.OnStack);
    for (float x : {22.f, 24.f, 26.f}) Bring(x, {31, 6});
    EXPECT_EQ(rack.Count(), 1);
    EXPECT_TRUE(second.IsMember());
    EXPECT_EQ(cleared.count, 1);
    EXPECT_EQ(joined.count, 1);
    EXPECT_LT(book.WorldPositionY(), 2);
    ExpectAllInOrder();
}

TEST_F(Piles, FullRackLetsAPlateFall) {
    for (auto make : {&Piles::Rack<ZDCStackInSocket>, &Piles::Rack<ZDEStackInSocket>}) {
        ZDSocket& rack = (this->*make)();
        Plate(22).stackLimit = 2;
        ZDEStackable &second = Plate(24), &third = Plate(26);
        for (float x : {22.f, 24.f, 26.f}) Bring(x, {31, 6});
        EXPECT_EQ(rack.Count(), 1);
        EXPECT_TRUE(second.IsMember());
        EXPECT_LT(third.WorldPositionY(), 2);
        ExpectAllInOrder();
        DestroyNow(&rack.Owner());
        DestroyNow(&third.Owner());
        plates.clear();
    }
}

TEST_F(Piles, ColumnClosesWhenFullAndGivesItsTop) {
    ZDSocket& rack = Rack<ZDEStack>();
    rack.Owner().Get<ZDEStack>()->socketSize = 2;
    ZDEStackable &first = Plate(22, "a"), &second = Plate(24, "b");
    Plate(26, "c");
    for (float x : {22.f, 24.f, 26.f}) Bring(x, {31, 6});
    EXPECT_EQ(rack.Count(), 2);
    EXPECT_EQ(second.LocalPositionY(), 0.1f);
    Carry({30, 5.05f}, {24, 1.2f});
    EXPECT_EQ(rack.FirstChild(), first.Draggable());
    EXPECT_TRUE(rack.Collider()->IsEnabled() && first.Draggable()->Physics()->Simulated());
}
