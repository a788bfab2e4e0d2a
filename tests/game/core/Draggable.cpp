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
    Shelf("Shelf", 26, 32, 4);
    ZDDraggableObject& ball = Thing("Ball", 25, 0.5f);
    Step(10);
    Carry({25, 1}, {32.3f, 4.6f});             // its middle is beside the shelf, its left side in it
    EXPECT_NEAR(ball.WorldPositionY(), 0, 0.05f);
    ASSERT_TRUE(ball.Place().Parent());
    EXPECT_EQ(ball.Place().Parent()->Owner().name, "FloorLine");
}
