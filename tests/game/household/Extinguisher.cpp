#include "game/household/fire/ZDEExtinguisher.h"
#include "tests/game/Playroom.h"

class Extinguisher : public Playroom {};

TEST_F(Extinguisher, StandsUprightAsSoonAsItLands) {
    ZDDraggableObject& thing = SleepingThing("Extinguisher", 25, 1);
    thing.Owner().Add<ZDEExtinguisher>();
    thing.SetActive(true);
    Step(2);
    Press({25, 1.25f});
    Move({25, 1.25f}, {25, 7});
    Lift({25, 7});
    Step(15);  // by now it has turned back
    thing.Sprites()->SetLocalRotation(30);
    Step();
    EXPECT_EQ(thing.Sprites()->LocalRotation(), 30);
    Step(90);
    EXPECT_TRUE(thing.IsLoose() && !thing.IsFalling());
    EXPECT_EQ(thing.Sprites()->LocalRotation(), 0);
}
