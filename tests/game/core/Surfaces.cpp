#include "engine/physics/CircleCollider.h"
#include "engine/render/order/SortingGroup.h"
#include "game/core/resting/Sight.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/RenderUtilities.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"
#include "tests/game/Playroom.h"

class Surfaces : public Playroom {
protected:
    static bool IsFound(ZDDraggableObject& thing) {
        const Sight::Spots all = Sight::SpotsOf(thing);
        auto isBefore = [&](const auto& each) { return each.IsInFrontOf(thing); };
        return !Sight({20, -1}, {60, 10}).FreeOf(all, isBefore).HasLess(Sight::Found, all);
    }
};

// On an area things stay where they are let go and the lower ones are in front; on a shelf they stand in a row.
TEST_F(Surfaces, OrderWhatStandsOnThem) {
    SceneObject& shelf = Shelf("Shelf", 24, 34, 4);
    ZDDraggableObject* things[] = {&Thing("A", 25, 0), &Thing("B", 27, 0), &Thing("C", 29, 0)};
    Step(5);
    Carry({25, 0.5f}, {32, 1.9f}), Carry({27, 0.5f}, {34, 1.4f}), Carry({29, 0.5f}, {36, 0.8f});
    EXPECT_LT(things[0]->SortingOrder(), things[1]->SortingOrder());
    EXPECT_LT(things[1]->SortingOrder(), things[2]->SortingOrder());
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(things[i]->LocalPositionZ(), -0.01f * static_cast<float>(i), 1e-5f);
    EXPECT_LT(things[1]->LocalPositionZ(), -0.01f) << "a save would drop it";

    float x = 34;
    for (ZDDraggableObject* thing : things) {
        Carry(thing->WorldPosition() + Vec2{0, 0.5f}, {x -= 3, 6});
        EXPECT_EQ(thing->Place().Parent(), &shelf.Place());
    }
    for (int i = 0; i < 3; ++i) EXPECT_EQ(things[i]->SortingOrder(), i + 1);

    shelf.Get<ZDPlacementCollider>()->DisableCollider();
    Step(120);
    for (ZDDraggableObject* thing : things) EXPECT_LT(thing->WorldPositionY(), 1) << "the shelf is gone";
}

// A table top is painted in front of the line on which things stand; below it one means the floor.
TEST_F(Surfaces, TakeWhatIsLetGoOnTheirFront) {
    SceneObject& table = Shelf("Table", 24, 34, 4);
    ZDDraggableObject& cup = Thing("Cup", 37, 0);
    Step(5);
    for (auto [foot, isOnTable] : {std::pair{3.6f, true}, {3.2f, false}}) {
        Carry(cup.WorldPosition() + Vec2{0, 0.5f}, {29, foot + 0.5f});
        Step(60);
        EXPECT_EQ(cup.Place().IsPartOf(table.Place()), isOnTable) << foot;
        EXPECT_EQ(cup.WorldPositionY() > 3.9f, isOnTable) << foot;
    }
}

// The floor is deep behind a low bench.
TEST_F(Surfaces, KeepWhatIsOnlyPressed) {
    SceneObject& bench = Shelf("Bench", 24, 34, 1);
    ZDDraggableObject& cup = Thing("Cup", 29, 1.2f);
    Step(60);
    ASSERT_EQ(cup.Place().Parent(), &bench.Place());
    Press({29, 1.5f}), Step(18), Move({29, 1.5f}, {29, 1.6f}), Lift({29, 1.6f}), Step(60);
    EXPECT_EQ(cup.Place().Parent(), &bench.Place());
}

// What is let go at the end of a stool would seem to hang in the air beside it.
TEST_F(Surfaces, HaveTheMiddleOfWhatTheyHold) {
    root->Add<ZDRoom>().RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    Shelf("Stool", 24, 27, 4);
    ZDDraggableObject& cup = Thing("Cup", 36, 0);
    Step(5);
    Carry({36, 0.5f}, {27.3f, 5});
    EXPECT_LT(cup.WorldPositionX(), 27);
    EXPECT_NEAR(cup.WorldPositionY(), 4, 0.1f);
}

// At the front edge of a room the last one is in front, whatever its shape and wherever the others have stood.
TEST_F(Surfaces, DrawTheLastOneInFront) {
    root->Place().Child("FloorLine")->Owner().Get<ZDPlacementCollider>()->dynamicOrder = true;
    Thing("A", 25, 0);
    ZDDraggableObject &box = Thing("Box", 27, 0), &ball = Thing("Ball", 29, 0), &last = Thing("Last", 35, 0);
    ball.Physics()->SupportCollider()->SetTrigger(true);
    auto& round = ball.Owner().Add<CircleCollider>();
    round.SetRadius(0.5f);
    round.SetOffset({0, 0.5f});
    ball.Physics()->SetSupportCollider(&round);
    Step(5);
    Carry({25, 0.5f}, {25, 1.5f}), Carry({27, 0.5f}, {27, 1.5f}), Carry({29, 0.5f}, {29, 1.5f});
    ASSERT_LT(ball.LocalPositionZ(), box.LocalPositionZ()) << "both stand on the area";
    for (ZDDraggableObject* thing : {&ball, &box, &last}) {
        Carry(thing->WorldPosition() + Vec2{0, 0.5f}, {32, 4});
        EXPECT_EQ(thing->Place().Parent(), root->Place().Child("FloorLine"));
    }
    EXPECT_TRUE(RenderUtilities::IsAInFront(box.SortingGroup(), ball.SortingGroup()));
    EXPECT_TRUE(RenderUtilities::IsAInFront(last.SortingGroup(), box.SortingGroup()));
}

TEST_F(Surfaces, LeaveTheirBoardsInOrder) {
    SceneObject &cupboard = Shelf("Cupboard", 24, 34, 4), &board = Shelf("Board", 24, 34, 2.5f);
    for (float x : {25.f, 27.f}) Thing("Cup", x, 4, {1, 1}, &cupboard);
    board.Place().SetParent(&cupboard.Place());
    ZDDraggableObject &first = Thing("First", 30, 2.5f, {1, 1}, &board),
                      &last = Thing("Last", 30, 2.5f, {1, 1}, &board);
    ZDSocket& pan = SleepingSocket("Pan", {33, 4.5f}, {2, 2});
    pan.maxAcceptedItems = -1;
    pan.SetActive(true);
    ZDDraggableObject &plum = Thing("Plum", 36, 0), &pear = Thing("Pear", 38, 0);
    for (ZDDraggableObject* thing : {&plum, &pear}) {
        thing->socketTags = {{pan.socketTag, {}}};
        ASSERT_TRUE(pan.Receive(thing));
    }
    pan.Place().SetParent(&cupboard.Place());
    for (SceneObject* surface : {&board, &cupboard}) surface->Get<ZDPlacementCollider>()->UpdateOrdering();
    EXPECT_LT(first.SortingOrder(), last.SortingOrder());
    EXPECT_LT(plum.SortingOrder(), pear.SortingOrder()) << "in a scale on the cupboard";
}

// Let go above another thing, it lands where that one stands, not on the shelf between them.
TEST_F(Surfaces, LetThingsThroughToTheirLike) {
    Shelf("Shelf", 24, 34, 3.5f);
    ZDDraggableObject& tall = Thing("Tall", 30, 0.5f, {2, 6});
    ZDDraggableObject& ball = Thing("Ball", 35.5f, 0);
    tall.Physics()->SetKinematic(true);  // it stands on the floor area, with its head above the shelf
    tall.SetSortingOrder(100);
    Step(5);
    Carry({35.5f, 0.5f}, {30, 5.5f});
    EXPECT_LT(ball.WorldPositionY(), 2);
    Carry(ball.WorldPosition() + Vec2{0, 0.5f}, {26, 5.5f});
    EXPECT_NEAR(ball.WorldPositionY(), 3.5f, 0.05f) << "elsewhere the shelf holds it";

    Press({25.7f, 4}), Step(18), Move({25.7f, 4}, {30.8f, 5.5f}), Step(10), Lift({30.8f, 5.5f}), Step(5);
    Carry(ball.WorldPosition() + Vec2{0.4f, 0.5f}, {36, 2});  // caught on its way down, beside the tall one
    EXPECT_EQ(ball.SortingOrder(), ZDUtilities::GetOrderByY(ball.WorldPositionY())) << "drawn as if it still fell";
}

TEST_F(Surfaces, PassOnWhatBumpsIntoThem) {
    ZDSocket& inside = SleepingSocket("Inside", {30, 1}, {3, 3});
    inside.maxAcceptedItems = -1;
    inside.SetActive(true);
    SceneObject& rim = Surface("Rim", PhysicsLayer::L_SHELF);
    rim.Place().SetPosition({28.5f, 3});
    rim.Add<EdgeCollider>().SetPoints({{0, 0}, {3, 0}});
    auto& surface = rim.Add<ZDPlacementCollider>();
    surface.onCollisionGo = &inside;
    rim.SetActive(true);
    ZDDraggableObject& stone = Thing("Stone", 25, 0.5f);
    ZDDraggableObject& apple = SleepingThing("Apple", 35, 0.5f);
    apple.socketTags = {{{"Toys\\Box"}, {}}};
    apple.SetActive(true);
    Step(5);
    Carry({25, 1}, {29.5f, 7}), Carry({35, 1}, {30.5f, 7});
    EXPECT_FALSE(stone.HaveASocketParent());
    EXPECT_NEAR(stone.WorldPositionY(), 3, 0.1f);
    EXPECT_TRUE(apple.HaveASocketParent());
    surface.forceAddToSocket = true;
    Carry(stone.WorldPosition() + Vec2{0, 0.5f}, {30, 7});
    EXPECT_TRUE(stone.HaveASocketParent());
}

// Let go in a solid basket or under it, a thing goes to the basket's socket, or else lies on top.
TEST_F(Surfaces, HideNothingInsideThemselves) {
    ZDSocket& inside = SleepingSocket("Inside", {30, 2.5f}, {3, 1});
    inside.maxAcceptedItems = -1;
    inside.SetActive(true);
    SceneObject& basket = Surface("Basket", PhysicsLayer::L_SHELF);
    basket.Place().SetPosition({30, 1});
    basket.Add<BoxCollider>().SetSize({3, 1.8f});
    basket.Add<SortingGroup>().sortingOrder = 100;  // in front of the floor
    basket.Add<ZDPlacementCollider>().onCollisionGo = &inside;
    basket.SetActive(true);
    for (bool fits : {false, true})
        for (float y : {1.2f, 0.2f}) {
            SCOPED_TRACE(y);
            ZDDraggableObject& thing = Thing("Thing", 25, 0.5f);
            if (fits) thing.socketTags = {{inside.socketTag, {}}};
            Step(5);
            Carry({25, 1}, {30, y});
            EXPECT_EQ(thing.HaveASocketParent(), fits);
            EXPECT_GT(thing.WorldPositionY(), 1.75f);
            DestroyNow(&thing.Owner());
        }
}

TEST_F(Surfaces, CatchWhatFlies) {
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(5);
    Press({25, 1}), Step(18), Move({25, 1}, {27, 3});
    Fingers::Feed({0, FingerAction::Move, {28, 4.5f}, true}), Step();
    Fingers::Feed({0, FingerAction::Move, {29, 6}, true}), Step();
    Lift({29, 6});  // thrown up and to the right
    float highest = 0;
    for (int i = 0; i < 240; ++i) Step(), highest = std::max(highest, ball.WorldPositionY());
    EXPECT_GT(highest, 8) << "a hard flick lifts it by several times its height";
    EXPECT_GT(ball.WorldPositionX(), 29.3f);
    EXPECT_NEAR(ball.WorldPositionY(), 0, 0.1f);
    EXPECT_TRUE(ball.isOnCollision);
    EXPECT_EQ(ball.Place().Parent()->Owner().name, "FloorLine");
}

// Large things are let go at the end of a room, one after the other, and each can be found again. Before the last one
// has rolled aside the game is saved.
TEST_F(Surfaces, ShowAllThatLiesOnThem) {
    root->Add<ZDRoom>().RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    std::vector<ZDDraggableObject*> crates;
    for (int i = 0; i < 9; ++i) {
        crates.push_back(&Thing("Crate", 36, 0, {3, 2}));
        Step(5);
        if (i < 8) Carry({36, 1}, {21.5f, 1});
    }
    Press({36, 1});
    Step(18);
    Move({36, 1}, {21.5f, 1});
    Lift({21.5f, 1});
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.beforeSave = true;
    sharing.onBeforeSave.Raise();
    sharing.beforeSave = false;
    for (ZDDraggableObject* crate : crates) EXPECT_TRUE(IsFound(*crate)) << crate->WorldPositionX();
}

// Toys lie all over the floor that the child sees, and beyond it there is room.
TEST_F(Surfaces, KeepInSightWhatRollsAside) {
    ZDRoom& room = root->Add<ZDRoom>();
    room.RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    ZDCameraManager& cameras = *ZDCameraManager::Instance();
    cameras.CurrentRoom()->room = &room;
    const float end = cameras.CameraTransform().WorldPosition().x + cameras.HalfCameraWidth();
    for (float x = 21; x < end + 1; x += 1.25f) Thing("Toy", x, 0, {1, 1});
    ZDDraggableObject& doll = Thing("Doll", end - 8, 0, {2, 3});
    Step(5);
    Carry({end - 8, 2}, {end - 5, 2});
    Step(300);
    EXPECT_LT(doll.WorldPositionX(), end);
}

// A friend stands behind, and would be hidden by what the doll holds.
TEST_F(Surfaces, CountWhatIsHeldWithItsHolder) {
    root->Add<ZDRoom>().RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    ZDDraggableObject &behind = Thing("Friend", 30, 1.5f, {1, 2}), &doll = Thing("Doll", 36, 0, {1, 3}),
                      &baby = SleepingThing("Baby", 40, 0, {1.5f, 1.5f});
    behind.Physics()->SetKinematic(true);
    behind.SetSortingOrder(-150);
    baby.socketTags = {{{"Default\\CharLeftHand"}, {}}};
    baby.SetActive(true);
    for (float side : {-1.f, 1.f}) {
        ZDSocket& arm =
            SleepingSocket("Arm", {doll.WorldPositionX() + side * 1.2f, 1.5f}, {1, 1}, "Default\\CharLeftHand");
        arm.Place().SetParent(&doll.Place());
        arm.SetActive(true);
        ASSERT_TRUE(arm.Receive(&baby));
        Step(60);
        Carry(doll.WorldPosition() + Vec2{0, 2.5f}, {30, 3});
        Step(200);
        EXPECT_TRUE(IsFound(behind)) << doll.WorldPositionX() << " " << baby.WorldPositionX();
        arm.Remove(&baby);
        DestroyNow(&arm.Owner());
        Carry(doll.WorldPosition() + Vec2{0, 2.5f}, {36, 3});
    }
    DestroyNow(&baby.Owner());
}

// A swing leans while something is put on it and taken off, and a cart turns about with its load.
TEST_F(Surfaces, LeanAndMirrorOnlyWhatIsOnThem) {
    Transform& swing = Shelf("Swing", 30, 36, 3).Place();
    ZDDraggableObject& cup = Thing("Cup", 26, 0);
    Step(5);
    for (float side : {1.f, -1.f}) {
        swing.SetAngles({0, 0, 5});
        Carry(cup.WorldPosition() + Vec2{0, 0.5f}, {32, 5});
        ASSERT_EQ(cup.Place().Parent(), &swing);
        swing.SetAngles({});
        EXPECT_NEAR(cup.WorldRotation(), 0, 0.01f) << "it was put on";

        swing.SetAngles({0, 0, 5});
        swing.SetScale({side, 1, 1});
        Carry(cup.WorldPosition() + Vec2{0, 0.5f}, {40, 1});
        ASSERT_NE(cup.Place().Parent(), &swing);
        EXPECT_NEAR(cup.WorldRotation(), 0, 0.01f) << "it was taken off";
        EXPECT_NEAR(cup.Place().WorldScale().x, 1, 0.01f);
    }
}

// A slice may lie on a cake that a finger holds, and so has swollen, when somebody takes it. A skateboard faces to the
// left or right by its own scale.
TEST_F(Surfaces, GiveBackItsOwnSizeToWhatIsTaken) {
    ZDDraggableObject& cake = Thing("Cake", 30, 1);
    ZDDraggableObject& slice = Thing("Slice", 30, 1.2f);
    cake.Place().SetScale({1.1f, 1.1f, 1});
    for (float facing : {1.f, -1.f}) {
        slice.Place().SetScale({facing, 1, 1});
        ZDUtilities::SetParent(slice, &cake);
        ZDUtilities::FreeTransform(slice);
        EXPECT_NEAR(slice.Place().WorldScale().x, facing, 0.001f);
    }
}

// Saves of older versions hold what was taken off a swing. What no finger has touched is meant to lie as it does.
TEST_F(Surfaces, StraightenWhatWasSavedAskew) {
    for (Vec2 pressed : {Vec2{30, 1}, Vec2{}}) {
        ZDDraggableObject& cup = SleepingThing("Cup", 30, 1, {1, 1}, floor);
        cup.pointerDownPosition = pressed;
        cup.SetLocalRotation(20);
        cup.SetActive(true);
        EXPECT_NEAR(cup.LocalRotation(), pressed == Vec2{} ? 20 : 0, 0.01f);
    }
}

// A sticker that is let go on a cheek was about to roll aside, or to fall past the shelf behind her.
TEST_F(Surfaces, LetStayWhatHasBeenPutElsewhere) {
    root->Add<ZDRoom>().RoomTag = {.RoomName = "Play", .leftLimit = 20, .rightLimit = 60};
    Thing("Ball", 29, 1);
    ZDDraggableObject& sticker = Thing("Sticker", 29, 0);
    Step(5);
    sticker.MakeWay();
    sticker.SetWorldPosition({29, 0.5f});
    sticker.StayPut();
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.beforeSave = true;
    sharing.onBeforeSave.Raise();
    sharing.beforeSave = false;
    EXPECT_EQ(Vec2(sticker.WorldPosition()), (Vec2{29, 0.5f}));
}
