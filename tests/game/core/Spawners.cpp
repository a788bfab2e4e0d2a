#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDClickSpawnerSaver.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/core/spawners/ZDConstantSpawnerSaver.h"
#include "tests/game/Playroom.h"

class Spawners : public Playroom {
protected:
    struct Counter : Tracked {
        int raised = 0;
        void Count(Object*) { ++raised; }
    };

    /// A jar at (30, 3) with the given items in its pool.
    ZDClickSpawner& Jar(std::initializer_list<int> numbers) {
        SceneObject& jar = Asleep("Jar");
        jar.SetLayer(PhysicsLayer::L_INTERACTIVE);
        jar.Place().SetPosition({30, 3});
        auto& box = jar.Add<BoxCollider>();
        box.SetSize({1, 1});
        box.SetTrigger(true);
        jar.Add<ZDClickableObject>().actAsBackground = false;
        Fill(jar, numbers);
        return jar.Add<ZDClickSpawner>();
    }
    void Fill(SceneObject& spawner, std::initializer_list<int> numbers) {
        SceneObject& pool = SceneObject::Create("Pool", &spawner);
        for (int number : numbers) {
            ZDDraggableObject& item = SleepingThing("Cookie", 30, 3, {0.5f, 0.5f}, &pool);
            item.Owner().Get<ZDIdentifier>()->ID = number;
            item.startSocket = -1;
            item.SetActive(true);
        }
    }
    static int InPool(ZDSpawnerBase& spawner) { return static_cast<int>(spawner.poolTransform->Children().size()); }
};

TEST_F(Spawners, GiveAnItemIntoTheFinger) {
    ZDClickSpawner& jar = Jar({4, 4, 9});
    jar.generateInPointer = true;
    jar.TimeBetweenSpawnsEnd = 0;
    jar.SetActive(true);
    Step(3);
    EXPECT_EQ(jar.blueprintsToSpawn, (std::vector<int32_t>{4, 4, 9}));
    EXPECT_EQ(jar.AvailItemsCount(), 3);

    Press({30, 3});
    ASSERT_TRUE(jar.SpawnedDraggable());
    EXPECT_TRUE(jar.SpawnedDraggable()->isMoving);
    EXPECT_EQ(InPool(jar), 2);
    Move({30, 3}, {33, 1.5f});
    Lift({33, 1.5f});
    Step(60);
    EXPECT_NEAR(jar.SpawnedDraggable()->WorldPositionX(), 33, 0.1f);
    jar.SpawnedDraggable()->DestroyMe();
    EXPECT_EQ(InPool(jar), 3);
}

TEST_F(Spawners, KeepTheirLimits) {
    ZDClickSpawner& jar = Jar({4, 4, 4});
    jar.TimeBetweenSpawnsEnd = 0;
    jar.itemsLeft = 1;
    jar.spawnTarget = &SceneObject::Create("Spot", root).Place();  // or the cookie lies in front of the jar
    jar.SetActive(true);
    Counter ranOut, again;
    jar.OnRanOutOfItems.Add(&ranOut, &Counter::Count);
    jar.OnHaveItemsAgain.Add(&again, &Counter::Count);
    Step(3);
    auto press = [&] {
        Press({30, 3}), Lift({30, 3}), Step(2);
        return InPool(jar);
    };
    EXPECT_EQ(press(), 2);
    EXPECT_EQ(press(), 2) << "none was left";
    jar.Refill(1);
    EXPECT_EQ(press(), 1);
    jar.Refill(-5);  // unlimited from here on
    jar.spawnAfterOldDestroyed = true;
    EXPECT_EQ(press(), 0) << "one of the same kind still waits in the pool";
    EXPECT_EQ(ranOut.raised, 1);
    EXPECT_EQ(press(), 0);
    jar.SpawnedDraggable()->DestroyMe();
    EXPECT_EQ(again.raised, 1);
    EXPECT_EQ(InPool(jar), 1);
    EXPECT_EQ(press(), 0);

    for (int16_t left : {-1, 2}) {  // refilling an unlimited one limits it
        jar.itemsLeft = left;
        jar.Refill(left == -1 ? 3 : -5);
        EXPECT_EQ(jar.itemsLeft, left == -1 ? 2 : -1);
    }
}

TEST_F(Spawners, FillTheirPlacesAgain) {
    SceneObject& tree = Asleep("Tree");
    Fill(tree, {7, 7, 7, 7, 7});
    auto& spawner = tree.Add<ZDConstantSpawner>();
    spawner.TimeBetweenSpawnsStart = spawner.TimeBetweenSpawnsEnd = 2;
    for (float x : {25.f, 27.f, 29.f}) {
        SceneObject& spot = SceneObject::Create("Spot", &tree);
        spot.Place().SetPosition({x, 4});
        spawner.spawnTargets.push_back(&spot.Place());
    }
    tree.SetActive(true);
    Step(1);
    tree.SetActive(false);  // while it still begins
    tree.SetActive(true);
    Step(6);
    EXPECT_EQ(InPool(spawner), 2);
    Step(100);
    for (const Ref<Transform>& spot : spawner.spawnTargets) {
        ASSERT_EQ(spot->Children().size(), 1u);
        EXPECT_EQ(spot->Children().front()->Scale().x, 1);
    }

    Carry({27, 4.2f}, {35, 1.5f});
    Step(30);
    EXPECT_EQ(spawner.spawnTargets[1]->Children().size(), 1u) << "nothing has grown";
    EXPECT_EQ(InPool(spawner), 1);
}

// A rack gets a new thing in place of one that somebody keeps, unless it waits for that very one.
TEST_F(Spawners, MakeUpForWhatIsKeptOrWaitForIt) {
    for (bool waitsForOld : {false, true}) {
        SceneObject& rack = Asleep("Rack");
        Fill(rack, {7});
        auto& spawner = rack.Add<ZDConstantSpawner>();
        spawner.spawnAfterOldDestroyed = waitsForOld;
        SceneObject& spot = SceneObject::Create("Spot", &rack);
        spot.Place().SetPosition({25, 4});
        spawner.spawnTargets = {&spot.Place()};
        rack.SetActive(true);
        Step(10);
        Ref<ZDDraggableObject> kept = spot.Below<ZDDraggableObject>();
        ASSERT_TRUE(kept);
        kept->Place().SetParent(&root->Place());
        Step(150 * 60);
        EXPECT_TRUE(spot.Place().Children().empty()) << "another one has come inside it";
        kept->SetWorldPositionX(30);
        Step(400 * 60);
        EXPECT_EQ(spot.Place().Children().size(), waitsForOld ? 0u : 1u);
        kept->DestroyMe();
        Step(10);
        EXPECT_EQ(spot.Place().Children().size(), 1u);
        DestroyNow(&rack);
    }
}

TEST_F(Spawners, WaitBeforeTheyTakeWhatSleepsElsewhere) {
    ZDDraggableObject& pear = SleepingThing("Pear", 40, 1);
    pear.Owner().Get<ZDIdentifier>()->ID = 8;
    pear.SetActive(true);
    Step(1);
    pear.SetActive(false);
    SceneObject& tree = Asleep("Tree");
    Fill(tree, {});
    auto& spawner = tree.Add<ZDConstantSpawner>();
    spawner.blueprintsToSpawn = {8};
    spawner.spawnTargets = {&SceneObject::Create("Spot", &tree).Place()};
    tree.SetActive(true);
    Step(240 * 60);  // until its own pool has been empty for two minutes and some seconds, and two more
    EXPECT_FALSE(pear.Active());
    Step(30 * 60);
    EXPECT_EQ(pear.Place().Parent(), spawner.spawnTargets[0]);
}

// A dish that nobody has taken yet does not lie inside the next one.
TEST_F(Spawners, GiveBesideWhatIsStillThere) {
    ZDSocket& board = SleepingSocket("Board", {40, 1});
    board.GoToAnchorX = board.GoToAnchorY = true;
    ZDClickSpawner& jar = Jar({4, 4});
    std::vector<Ref<ZDDraggableObject>> dishes;
    jar.Owner().AllBelow(dishes, Inactive::Include);
    for (const Ref<ZDDraggableObject>& dish : dishes) dish->socketTags = {{board.socketTag, {}}};
    jar.spawnTarget = &board.Place();
    board.SetActive(true), jar.SetActive(true);
    Step(3);
    ASSERT_TRUE(jar.GenerateNewItem());
    ASSERT_TRUE(jar.GenerateNewItem());
    Step(120);
    EXPECT_EQ(board.FirstChild(), dishes[0]);
    EXPECT_LT(dishes[1]->WorldPositionY(), 0.1f);
}

// What leaves play is back at its first place half a minute later, and can be taken again.
TEST_F(Spawners, ReturnWhatNobodyTakes) {
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(5);
    Carry({25, 1}, {40, 1.5f});
    ball.DestroyMe();
    EXPECT_NEAR(ball.WorldPositionX(), 25, 0.01f);
    Step(120);
    ball.DestroyMe();  // its place may be in a machine that uses it up again
    Step(29 * 60);
    EXPECT_FALSE(ball.Sprites()->Active());
    Press({25, 1}), Step(18);
    EXPECT_FALSE(ball.isMoving);
    Lift({25, 1}), Step(60);
    EXPECT_TRUE(ball.Sprites()->Active());
    EXPECT_EQ(ball.Sprites()->Scale(), (Vec2{1, 1}));
    Carry({25, 1}, {28, 1.5f});
    EXPECT_NEAR(ball.WorldPositionX(), 28, 0.05f);
}

// Home is a place in the holder, wherever that is by then, and nobody takes it up before it is seen there.
TEST_F(Spawners, BringThingsBackIntoTheirHolder) {
    ZDDraggableObject& basket = SleepingThing("Basket", 25, 0, {2, 1});
    ZDSocket& inside = SleepingSocket("Inside", {25, 1});
    inside.GoToAnchorY = true;
    inside.Place().SetParent(&basket.Sprites()->Place());
    auto fruit = [&](const char* name, float x, Transform* parent) -> ZDDraggableObject& {
        ZDDraggableObject& thing = SleepingThing(name, x, 1, {0.5f, 0.5f}, parent ? &parent->Owner() : nullptr);
        thing.socketTags = {{inside.socketTag, {}}};
        thing.SetActive(true);
        return thing;
    };
    ZDDraggableObject &apple = fruit("Apple", 24.6f, &inside.Place()), &plum = fruit("Plum", 30, nullptr);
    inside.SetActive(true), basket.SetActive(true);
    Step(5);
    ASSERT_EQ(inside.FirstChild().Get(), &apple);
    auto isInItsPlace = [&] {
        return inside.FirstChild().Get() == &apple &&
               std::abs(apple.WorldPositionX() - basket.WorldPositionX() + 0.4f) < 0.01f;
    };
    constexpr int HalfMinute = 31 * 60;

    // Both are thrown away, far from home.
    basket.SetWorldPosition({45, 0});
    apple.DestroyMe(), basket.DestroyMe();
    EXPECT_EQ(inside.Count(), 0);
    Step(HalfMinute);
    EXPECT_NEAR(basket.WorldPositionX(), 25, 0.01f);
    EXPECT_TRUE(isInItsPlace());

    // The basket has been carried off meanwhile. A save brings the apple at once.
    apple.DestroyMe();
    basket.SetWorldPosition({40, 0});
    ZDPoolManager::Instance()->BeforeSave();
    EXPECT_TRUE(isInItsPlace());

    // Its place is free until it is seen there; then it comes beside it.
    apple.DestroyMe();
    EXPECT_TRUE(inside.Receive(&plum));
    Step(HalfMinute);
    EXPECT_EQ(inside.FirstChild().Get(), &plum);
    EXPECT_FALSE(apple.HaveASocketParent());
    EXPECT_TRUE(apple.Sprites()->Active());
    EXPECT_NEAR(apple.WorldPositionX(), 40, 3);
    EXPECT_LT(apple.WorldPositionY(), 0.1f);
}

// Or all of them would come to lie where the first one began.
TEST_F(Spawners, BringNothingBackThatWasMadeInPlay) {
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(5);
    Ref<ZDDraggableObject> another = Stocks::Another(ball.Owner(), nullptr).Get<ZDDraggableObject>();
    another->SetWorldPosition({30, 0.5f});
    Step(5);
    ASSERT_TRUE(another->Active());
    another->DestroyMe(), ball.DestroyMe();
    Step(32 * 60);
    EXPECT_FALSE(another);
    EXPECT_TRUE(ball.Sprites()->Active());
}

// What lay in the depth of the floor, or hung on a wall, does not fall to its front edge.
TEST_F(Spawners, BringThingsBackToTheirHeight) {
    ZDDraggableObject& ball = Thing("Ball", 25, 1.2f);
    ball.Physics()->SetKinematic(true);
    Step(5);
    ball.DestroyMe();
    Step(32 * 60);
    EXPECT_NEAR(ball.WorldPositionY(), 1.2f, 0.01f);
}

TEST_F(Spawners, KnowAPoolThatWasNeverActive) {
    ZDClickSpawner& jar = Jar({4, 4});
    jar.Place().Children().front()->Owner().SetActive(false);
    jar.spawnAfterOldDestroyed = jar.generateInPointer = true;
    jar.SetActive(true);
    Counter ranOut;
    jar.OnRanOutOfItems.Add(&ranOut, &Counter::Count);
    Step(3);
    jar.ForceUpdateAvailItemsCount();
    EXPECT_EQ(ranOut.raised, 0);

    Press({30, 3});
    ASSERT_TRUE(jar.SpawnedDraggable());
    Move({30, 3}, {33, 3});  // it has had its first frame in the finger
    Press({33, 3.25f}, 1);
    EXPECT_EQ(ZDCameraManager::Instance()->GetNumberOfInputs(), 1) << "a second finger has it too";
}

TEST_F(Spawners, TakeBackOnlyWhatHasBeenAway) {
    for (bool hasSocket : {false, true}) {
        SCOPED_TRACE(hasSocket);
        ZDClickSpawner& jar = Jar({4, 4});
        jar.generateInPointer = true;
        jar.TimeBetweenSpawnsEnd = 0;
        if (hasSocket) {
            auto& opening = jar.Owner().Add<ZDSocket>();
            opening.socketTag.name = "Food\\Jar";
            std::vector<Ref<ZDDraggableObject>> items;
            jar.Owner().AllBelow(items, Inactive::Include);
            for (const Ref<ZDDraggableObject>& item : items) item->socketTags = {{opening.socketTag, {}}};
        }
        jar.SetActive(true);
        Step(3);

        Press({30, 3}), Step(6), Lift({30, 3}), Step(90);
        EXPECT_EQ(InPool(jar), 1) << "it fell out of the jar";

        Press({30, 3}), Move({30, 3}, {30, 4.2f}), Move({30, 4.2f}, {30, 3}), Step(10);
        EXPECT_EQ(InPool(jar), 0);
        Lift({30, 3});
        EXPECT_EQ(InPool(jar), 1) << "it was lifted, though not clear of the jar";

        Press({30, 3}), Move({30, 3}, {33, 3}), Move({33, 3}, {30, 3});
        jar.SpawnedDraggable()->DestroyMe();  // held over the opening, it still comes back only once
        EXPECT_EQ(jar.AvailItemsCount(), 1);
        Lift({30, 3});
        DestroyNow(&jar.Owner());
    }
}

// A win is always paid; but who only taps finds a dozen cookies on the floor, and no more before some are eaten.
TEST_F(Spawners, GiveNothingForNothingWhileManyLieAbout) {
    ZDClickSpawner& jar = Jar({4, 9});
    jar.TimeBetweenSpawnsEnd = 0;
    jar.spawnTarget = &SceneObject::Create("Spot", root).Place();
    jar.SetActive(true);
    Step(3);
    auto tap = [&] {
        Ref<ZDDraggableObject> last = jar.SpawnedDraggable();
        Press({30, 3}), Lift({30, 3}), Step(2);
        return jar.SpawnedDraggable() != last;
    };
    for (int i = 0; i < 12; ++i) EXPECT_TRUE(tap()) << i;
    EXPECT_FALSE(tap());
    EXPECT_TRUE(jar.GenerateNewItem());
    EXPECT_EQ(InPool(jar), 1);
    for (Transform* cookie : std::vector(jar.spawnTarget->Children()))
        cookie->Owner().Get<ZDDraggableObject>()->DestroyMe();
    Step(1);
    EXPECT_EQ(InPool(jar), 2) << "what was made in their place is gone";
    tap();
    EXPECT_EQ(InPool(jar), 1);
}

// Both take what comes home, and the second one keeps it. The first one is as full as before.
TEST_F(Spawners, TakeNothingOfEachOther) {
    std::vector<Ref<ZDClickSpawner>> jars{&Jar({4, 9}), &Jar({4})};
    for (const Ref<ZDClickSpawner>& jar : jars) jar->SetActive(true);
    ZDDraggableObject& cookie = SleepingThing("Kept", 40, 1);
    cookie.Owner().Get<ZDIdentifier>()->ID = 4;
    cookie.SetActive(true);
    Step(3);
    cookie.DestroyMe();
    EXPECT_EQ(jars[0]->AvailItemsCount(), 2);
    EXPECT_EQ(jars[1]->AvailItemsCount(), 1);
    Step(2);
    EXPECT_EQ(InPool(*jars[0]), 2);
    EXPECT_EQ(InPool(*jars[1]), 1);
    EXPECT_TRUE(cookie.Place().IsPartOf(jars[1]->Place()));
}

// Whatever the jar hangs on or stands on, it stays free for the next tap.
TEST_F(Spawners, LetWhatNobodyCarriesAwayFallAside) {
    ZDClickSpawner& jar = Jar({4, 4, 4, 4});
    jar.generateInPointer = true;
    jar.TimeBetweenSpawnsEnd = 0;
    jar.SetActive(true);
    Step(3);
    auto tap = [&] {
        Press({30, 3}), Step(6), Lift({30, 3}), Step(90);
        return jar.SpawnedDraggable()->WorldPosition();
    };
    Vec2 fallen = tap();
    EXPECT_NEAR(fallen.x, 30, 0.01f) << "straight down, from a wall";
    EXPECT_LT(fallen.y, 0.1f);

    SceneObject& counter = Shelf("Counter", 28, 31.4f, 2.5f);
    Vec2 beside = tap();
    EXPECT_GT(std::abs(beside.x - 30), 0.75f);
    EXPECT_NEAR(beside.y, 2.5f, 0.1f);
    Vec2 next = tap();
    EXPECT_GT(std::abs(next.x - beside.x), 0.5f);
    EXPECT_NEAR(next.y, 2.5f, 0.1f);
    DestroyNow(&counter);

    Shelf("Niche", 29.4f, 30.6f, 2.5f);
    EXPECT_LT(tap().y, 0.1f) << "there is no room beside the jar";
}

// Their savers know the places by number, and give back only what a load has lost.
TEST_F(Spawners, GetTheirPlacesBackAfterALoad) {
    auto place = [&](const char* name, int number, SceneObject* parent) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.Add<ZDIdentifier>().ID = number;
        return RSceneObject(&object);
    };
    ZDClickSpawner& jar = Jar({4});
    auto& jarSaver = jar.Owner().Add<ZDClickSpawnerSaver>();
    jarSaver.poolTarget = place("OtherPool", 51, &jar.Owner());
    jarSaver.spawnTarget = place("Spot", 52, root);
    SceneObject& tree = Asleep("Tree");
    Fill(tree, {7});
    auto& spawner = tree.Add<ZDConstantSpawner>();
    auto& treeSaver = tree.Add<ZDConstantSpawnerSaver>();
    treeSaver.spawnTargets = {place("Left", 53, root), place("Right", 54, root)};
    spawner.spawnTargets = {&treeSaver.spawnTargets[0].Target()->Place(), &treeSaver.spawnTargets[1].Target()->Place()};
    jar.SetActive(true), tree.SetActive(true);
    Step(3);

    Ref<Transform> pool = spawner.poolTransform;
    jar.poolTransform = jar.spawnTarget = spawner.spawnTargets[1] = nullptr;
    ZDSharing::Instance().onAfterLoad.SafeInvoke();
    EXPECT_EQ(jar.poolTransform->Owner().name, "OtherPool");
    EXPECT_EQ(jar.spawnTarget->Owner().name, "Spot");
    EXPECT_EQ(spawner.poolTransform, pool);
    EXPECT_EQ(spawner.spawnTargets[0]->Owner().name, "Left");
    EXPECT_EQ(spawner.spawnTargets[1]->Owner().name, "Right");
}
