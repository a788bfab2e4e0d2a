#include "engine/core/math/Box.h"
#include "tests/game/Playroom.h"

using Draggable = Playroom;

TEST_F(Draggable, StaysOnTheFloorWhereItIsLetGo) {
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(10);
    Carry({25, 1}, {28, 1.5f});
    EXPECT_NEAR(ball.WorldPositionX(), 28, 0.05f);
    EXPECT_NEAR(ball.WorldPositionY(), 0.5f, 0.05f);
    EXPECT_EQ(ball.Place().Parent(), &floor->Place());
}

TEST_F(Draggable, FallsOntoTheShelfBelow) {
    SceneObject& shelf = Shelf("Shelf", 26, 32, 4);
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(10);
    Carry({25, 1}, {29, 7});
    EXPECT_NEAR(ball.WorldPositionX(), 29, 0.05f);
    EXPECT_NEAR(ball.WorldPositionY(), 4, 0.05f);
    EXPECT_EQ(ball.Place().Parent(), &shelf.Place());
}

TEST_F(Draggable, BelongsToTheFloorAfterItSlidOffAShelf) {
    struct Ear : Tracked {
        std::string ground;
        void Dropped(Object*, const Collision& collision) { ground = collision.other.Owner().name; }
    } ear;
    Shelf("Shelf", 26, 32, 4);
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    ball.OnGroundDroped.Add(&ear, &Ear::Dropped);
    Step(10);
    Carry({25, 1}, {32.3f, 4.6f});  // its middle is beside the shelf, its left side in it
    EXPECT_NEAR(ball.WorldPositionY(), 0, 0.05f);
    ASSERT_TRUE(ball.Place().Parent());
    EXPECT_EQ(ball.Place().Parent()->Owner().name, "FloorLine");
    EXPECT_EQ(ear.ground, "FloorLine");  // it has only brushed the shelf
}

TEST_F(Draggable, FallsPastAShelfThatIsNoneForIt) {
    Shelf("Seat", 26, 32, 3.2f);
    Thing("Ball", 29, 2.5f).Physics()->SetKinematic(true);
    ZDDraggableObject& doll = SleepingThing("Doll", 35, 0.5f, {1, 4});
    doll.Physics()->placementLayers = LayerMask::Of(PhysicsLayer::L_FLOOR);
    doll.Owner().SetActive(true);
    Step(10);
    Carry({35, 0.6f}, {29, 3.4f});                 // over the ball: past the seat, down to where the ball stands
    EXPECT_NEAR(doll.WorldPositionY(), 0, 0.05f);  // and the seat does not push it away again
    EXPECT_EQ(doll.Place().Parent()->Owner().name, "FloorLine");
}

// A car drives, a cup breaks, a magazine lies down: each waits to hear of the ground.
TEST_F(Draggable, HearsOfTheGroundOnceAlsoInFrontOfAnotherThing) {
    struct Ear : Tracked {
        int heard = 0;
        void Dropped(Object*, const Collision&) { ++heard; }
        void Placed(Object*, Collider*) { ++heard; }
    } ear;
    Thing("Chest", 30, 1, {2, 2});
    ZDDraggableObject& car = Thing("Car", 25, 0.5f, {0.6f, 0.6f});
    car.OnGroundDroped.Add(&ear, &Ear::Dropped);
    car.OnGroundPlaced.Add(&ear, &Ear::Placed);
    Step(10);
    for (float x : {29.2f, 30.f, 30.8f})
        for (float y : {0.6f, 1.2f, 1.8f, 2.4f, 2.9f}) {
            ear.heard = 0;
            Carry(car.WorldPosition() + Vec2{0, 0.3f}, {x, y});
            EXPECT_EQ(ear.heard, 1) << "let go at " << x << ", " << y << ", it lies at " << car.WorldPositionY();
            Carry(car.WorldPosition() + Vec2{0, 0.3f}, {25, 1});
        }
}

TEST_F(Draggable, KeepsItsCollidersWhenThereIsNothingToMeasure) {
    ZDDraggableObject& thing = Thing("Thing", 25, 0.5f, {1, 2});
    ZDPhysics& physics = *thing.Physics();
    auto sizeAfterRefit = [&] {
        physics.UpdateDragCollider();
        return Vec2(physics.DraggableCollider()->Bounds().Size());
    };
    thing.Sprites()->SetActive(false);
    EXPECT_EQ(sizeAfterRefit(), (Vec2{1, 2}));
    thing.Sprites()->SetActive(true);
    thing.Sprites()->Owner().SetLayer(PhysicsLayer::L_IGNOREBOUNDS);
    EXPECT_EQ(sizeAfterRefit(), (Vec2{1, 2}));

    SceneObject& outline = Asleep("Outline", &thing.Owner());  // counts although it is never shown
    outline.Place().SetScale({3, 2, 1});
    physics.customBounds = &outline.Add<SpriteRenderer>();
    physics.customBounds->sprite = thing.Sprites()->MainSprite()->sprite;
    EXPECT_EQ(sizeAfterRefit(), (Vec2{3, 4}));
}
