#include "game/behaviours/layouts/ZDERotateInSocket.h"
#include "game/behaviours/targets/ZDEMultipleSocketPositionWithID.h"
#include "game/behaviours/targets/ZDESimpleSensitiveTargetLists.h"
#include "game/characters/rules/ZDEAllowCharacter.h"
#include "game/characters/rules/ZDEAutoPositionBed.h"
#include "game/characters/shifters/ZDEDraggableShifter.h"
#include "game/characters/shifters/ZDEShifterDataHolder.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/sharing/ZDShareItem.h"
#include "tests/game/behaviours/FurnishedRoom.h"

/// Sockets that hold several things, or only certain ones.
class SharedSockets : public FurnishedRoom {
protected:
    using Shifter = ZDEShifterDataHolder::Shifter;
    static constexpr const char* Chest = "Living\\ToyChest";
    std::vector<Shifter> shipped;

    void SetUp() override {
        FurnishedRoom::SetUp();
        shipped = ZDEShifterDataHolder::Instance()->shifters;
    }
    void TearDown() override {
        FurnishedRoom::TearDown();
        ZDEShifterDataHolder::Instance()->list.clear();
        ZDEShifterDataHolder::Instance()->shifters = shipped;
    }

    /// Makes the toy chest's layout three nodes, at x -1, 0 and 1.
    static Shifter& Layout(Shifter::OrderingStyle style, bool keepInSocket) {
        auto& registry = *ZDEShifterDataHolder::Instance();
        Shifter& shifter = registry.shifters[registry.GetIndexByID(registry.GetShifterByName("ToyChest")->uniqueID)];
        shifter.orderingStyle = style;
        shifter.keepInSocket = keepInSocket;
        shifter.modules = {{.position = {-1, 0}, .scale = 0.5f}, {.position = {0, 0}}, {.position = {1, 0}}};
        return shifter;
    }
    static Ref<ZDEDraggableShifter> Toy(const char* name, float x) {
        return Furnish<ZDEDraggableShifter>("LivingRattle", name, {x, 0.5f}, [&](SceneObject& toy) {
            toy.Get<ZDShareItem>()->shareInformations.objectID = static_cast<int>(x);
        });
    }
    static int NodeOf(const char* name) { return Named<ZDEDraggableShifter>(name)->inModule; }
};

TEST_F(SharedSockets, TheNearestFreeNodeIsTakenAndOfEqualOnesTheLast) {
    Layout(Shifter::OrderingStyle::Nearest, false);
    Ref<ZDSocket> socket = Socket("Chest", Chest, {57, 5});
    for (auto [name, x, node] : {std::tuple{"A", 49.f, 1}, {"B", 51.f, 2}, {"C", 53.f, 0}}) {
        Ref<ZDEDraggableShifter> toy = Toy(name, x);
        Carry(*toy->draggable, {57, 4.5f});
        EXPECT_EQ(toy->inModule, node);
        EXPECT_EQ(toy->WorldPosition(), (Vec2{56.f + static_cast<float>(node), 5}));
    }
    EXPECT_EQ(socket->Count(), 0);
    EXPECT_EQ(socket->maxAcceptedItems, 1);
    EXPECT_TRUE(Toy("D", 55)->ShouldIgnoreSocket(socket));
}

TEST_F(SharedSockets, ARowClosesItsGapAndKeepsItsOrderOverARestart) {
    Layout(Shifter::OrderingStyle::Sequential, true);
    Ref<ZDSocket> socket = Socket("Chest", Chest, {57, 5});
    socket->maxAcceptedItems = -1;
    for (auto [name, x] : {std::pair{"A", 49.f}, {"B", 51.f}, {"C", 53.f}}) socket->Receive(Toy(name, x)->draggable);
    socket->Discard(Named("A"));  // no finger: the node is freed all the same
    Step(90);
    Restart();
    socket = Named<ZDSocket>("Chest");
    EXPECT_EQ((std::array{NodeOf("A"), NodeOf("B"), NodeOf("C")}), (std::array{-1, 0, 1}));
    EXPECT_EQ(Named("B")->Sprites()->Scale().x, 0.5f);
    EXPECT_EQ(socket->Count(), 2);
    Carry(*Named("B"), {62, 1});
    EXPECT_EQ(socket->Count(), 1);
    EXPECT_EQ(Named("C")->WorldPositionX(), 56);
}

TEST_F(SharedSockets, TwoFingersAtTheLastNodeLoseNeitherAThingNorTheCapacity) {
    Layout(Shifter::OrderingStyle::Random, false).modules.resize(1);
    Ref<ZDSocket> socket = Socket("Chest", Chest, {57, 5}), other = Socket("Other", Chest, {61, 5});
    other->maxAcceptedItems = 7;
    Ref<ZDEDraggableShifter> a = Toy("A", 50), b = Toy("B", 53);
    Vec2 first = HoldAt(*a->draggable, {56.5f, 4.5f}), second = HoldAt(*b->draggable, {57.5f, 4.5f}, 1);
    Fingers::Feed({0, FingerAction::Up, first, true});
    Touch(FingerAction::Up, second, 1);
    Step(120);
    if (b->selectedSocket) std::swap(a, b);
    EXPECT_EQ(a->inModule, 0);
    EXPECT_EQ(b->inModule, -1);
    EXPECT_LT(b->WorldPositionY(), 2.1f);

    // From one socket into the next within two frames.
    Vec2 finger = HoldAt(*a->draggable, {57, 4.5f}) + Vec2{4, 0};
    Touch(FingerAction::Move, finger);
    Touch(FingerAction::Up, finger);
    Step(5);
    EXPECT_EQ(a->selectedSocket, other);
    EXPECT_EQ(a->inModule, 0);
    EXPECT_EQ((std::array{socket->maxAcceptedItems, other->maxAcceptedItems}), (std::array{1, 7}));
    EXPECT_FALSE(b->ShouldIgnoreSocket(socket));
}

TEST_F(SharedSockets, TwoDollsLetGoOverOnePlaceOfTheSofaNeverShareIt) {
    Ref<ZDSocket> sofa = Socket("Sofa", "Default\\CharSitArea", {57, 2.6f}, [](SceneObject& object) {
        object.Get<BoxCollider>()->SetSize({5.25f, 1.5f});
        object.Get<BoxCollider>()->SetOffset({0, 0.45f});
        object.Get<ZDSocket>()->GoToAnchorX = false;
        object.Get<ZDSocket>()->maxAcceptedItems = -1;
        object.Get<ZDSocket>()->objectsSplits = 3;
    });
    sofa->SetSortingOrder(30000);
    Ref<ZDDraggableObject> ben = Doll("Ben", 50)->DraggableObject(), mia = Doll("Mia", 64)->DraggableObject();
    Vec2 first = HoldAt(*ben, {56.9f, 3}), second = HoldAt(*mia, {57.1f, 3}, 1);
    Fingers::Feed({0, FingerAction::Up, first, true});
    Touch(FingerAction::Up, second, 1);
    Step(120);
    ASSERT_EQ(sofa->Count(), 1);
    Ref<ZDDraggableObject> standing = sofa->FirstChild() == ben ? mia : ben;
    EXPECT_EQ(standing->Owner().Get<ZDECharacterController>()->charState(), CharState::Standing);
    Carry(*standing, {50, 1});  // out of the way of a finger
    Carry(*sofa->FirstChild(), {59.2f, 3});
    Carry(*standing, {56.9f, 3});
    EXPECT_EQ(sofa->Count(), 2);
    EXPECT_NEAR(std::abs(ben->WorldPositionX() - mia->WorldPositionX()), 1.75f, 0.05f);
    Carry(*Doll("Sam", 50)->DraggableObject(), {55.2f, 3});  // just inside the middle of the last cushion
    EXPECT_EQ(sofa->Count(), 3);
}

TEST_F(SharedSockets, SavedNodesThatAreWrongAreChosenAnew) {
    Layout(Shifter::OrderingStyle::Sequential, true);
    Ref<ZDSocket> socket = Socket("Chest", Chest, {57, 5});
    socket->maxAcceptedItems = -1;
    for (auto [name, x] : {std::pair{"A", 49.f}, {"B", 51.f}, {"C", 53.f}}) socket->Receive(Toy(name, x)->draggable);
    Named<ZDEDraggableShifter>("A")->inShifter = 99;
    Named<ZDEDraggableShifter>("B")->inModule = 99;
    Named<ZDEDraggableShifter>("C")->inModule = 0;
    Restart();
    std::array nodes{NodeOf("A"), NodeOf("B"), NodeOf("C")};
    std::ranges::sort(nodes);
    EXPECT_EQ(nodes, (std::array{0, 1, 2}));
    EXPECT_EQ(Named<ZDSocket>("Chest")->Count(), 3);
}

TEST_F(SharedSockets, AThingOnADollFollowsItsPostureAndIsNeverSavedHidden) {
    Layout(Shifter::OrderingStyle::Nearest, false).socketTag.ToDefault(DefaultSocketTags::CharLeftHand);
    Ref<ZDECharacterController> doll = Furnish<ZDECharacterController>("Nora", "Nora", {57, 2});
    Toy("A", 50)->behaveSit = ZDEDraggableShifter::CharacterBehavior::Discard;
    doll->socketData.leftHand->Receive(Named("A"));
    doll->ChangeState(CharState::Sleeping);
    EXPECT_FALSE(Named("A")->Active());
    Restart();  // without a bed she stands again
    doll = Named<ZDECharacterController>("Nora");
    EXPECT_TRUE(Named("A")->Active());
    EXPECT_GE(NodeOf("A"), 0);
    doll->ChangeState(CharState::Sitting);
    EXPECT_EQ(NodeOf("A"), -1);
    EXPECT_FALSE(Named("A")->Owner().Above<ZDECharacterController>());
    EXPECT_TRUE(Named<ZDEDraggableShifter>("A")->ShouldIgnoreSocket(doll->socketData.rightHand));
}

TEST_F(SharedSockets, ABunkBedFillsTheNearerPlaceFirstAndDropsAThirdSleeper) {
    const char* type = "Default\\CharSleepAreaLeft";
    Ref<ZDSocket> lower = Socket("Lower", type, {62, 2}), upper = Socket("Upper", type, {62, 7});
    lower->SetActive(false);
    upper->SetActive(false);
    Socket("Bed", type, {57, 5}, [&](SceneObject& bed) {
        bed.Add<ZDEAutoPositionBed>().firstBlanket = &lower->Owner();
        bed.Get<ZDEAutoPositionBed>()->secondBlanket = &upper->Owner();
    });
    Ref<ZDECharacterController> ben = Doll("Ben", 49), mia = Doll("Mia", 51), sam = Doll("Sam", 53);
    for (const auto& doll : {ben, mia, sam}) Carry(*doll->DraggableObject(), {57, 5.4f});
    EXPECT_EQ(upper->FirstChild(), ben->DraggableObject());
    EXPECT_EQ(lower->FirstChild(), mia->DraggableObject());
    EXPECT_EQ(mia->charState(), CharState::Sleeping);
    EXPECT_FALSE(sam->DraggableObject()->HaveASocketParent());
    Carry(*ben->DraggableObject(), {50, 2});
    EXPECT_FALSE(upper->Active());
    EXPECT_TRUE(lower->Active());
}

TEST_F(SharedSockets, OnlyAllowedDollsAreLetInAlsoWithoutACapacity) {
    Ref<ZDSocket> seat = Socket("Seat", "Default\\CharSitArea", {57, 5}, [](SceneObject& object) {
        object.Get<ZDSocket>()->maxAcceptedItems = -1;
        object.Add<ZDEAllowCharacter>().kidFemale = true;
        object.Get<ZDEAllowCharacter>()->adultMale = true;
    });
    for (auto [name, refused] : {std::pair{"Mia", false}, {"Ben", true}, {"Sam", false}, {"Nora", true}})
        EXPECT_EQ(seat->draggableIgnoreInterogations.Invoke(Doll(name)->DraggableObject(), {}), refused) << name;
    EXPECT_FALSE(seat->Owner().Get<ZDEAllowCharacter>()->IgnoreDraggable(Put("LivingBall", {50, 1}), {}));
}

TEST_F(SharedSockets, TargetsTakeWhatTheyNameAndNamesDecideTheAngle) {
    Ref<ZDDraggableObject> toys[4];
    for (int i = 0; i < 4; ++i) {
        toys[i] = Furnish("LivingBall", i == 0 ? "RedBall" : "Ball", {49.f + 2.f * static_cast<float>(i), 0.5f});
        toys[i]->Owner().Get<ZDIdentifier>()->ID = i + 1;
    }
    Ref<ZDSocket> socket = Socket("Chest", Chest, {60, 5}, [](SceneObject& object) {
        object.Get<ZDSocket>()->maxAcceptedItems = -1;
        object.Add<ZDERotateInSocket>().rotateList = {{"red", 30}, {"", 60}};
        auto& own = Child(object, "Own", {-9, 0}).Owner().Add<ZDEMultipleSocketPositionWithID>();
        auto& listed = Child(object, "Listed", {0, 0}).Owner().Add<ZDESimpleSensitiveTargetLists>();
        own.targets = listed.targets = ZDSensitiveTargetBase::Socket;
        own.ID.ObjectID = 1;
        listed.IDList = {{2}, {3}};
    });
    for (int i : {3, 0, 1, 2}) Carry(*toys[i], {60, 4.6f});
    EXPECT_EQ(socket->DraggablesList(), (std::vector{toys[0], toys[1]}));
    EXPECT_EQ(toys[0]->Place().Parent()->Owner().name, "Own");
    EXPECT_EQ((std::array{toys[0]->LocalRotation(), toys[1]->LocalRotation()}), (std::array{30.f, 60.f}));

    Ref<ZDERotateInSocket> rule = socket->Owner().Get<ZDERotateInSocket>();
    rule->rotateList.pop_back();
    EXPECT_TRUE(rule->IgnoreDraggable(toys[0], {}));  // to be let in, the letter case counts
}
