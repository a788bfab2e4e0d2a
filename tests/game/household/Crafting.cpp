#include "game/core/sockets/ZDHovering.h"
#include "game/household/cooking/ZDECrafting.h"
#include "game/household/cooking/ZDEEgg.h"
#include "game/household/food/ZDEFoodItem.h"
#include "tests/game/Playroom.h"

class Crafting : public Playroom {};

TEST_F(Crafting, TakesWhatIsHalfEatenButNoCrackedEgg) {
    SceneObject& object = Asleep("Pot");
    object.SetLayer(PhysicsLayer::L_SOCKET);
    object.Place().SetPosition({30, 4});
    auto& box = object.Add<BoxCollider>();
    box.SetSize({3, 2});
    box.SetTrigger(true);
    object.Add<ZDHovering>().hoverTag.name = "Kitchen\\Mixing";
    auto& pot = object.Add<ZDECrafting>();
    pot.recipes = {{.name = "Stew", .ingredients = {{.name = "eggplant"}, {.name = "egg"}, {.name = "salt"}}}};
    object.SetActive(true);

    auto put = [&](const char* name, auto&&... parts) {
        ZDDraggableObject& thing = SleepingThing(name, 25, 1);
        thing.hoverTags = {{{"Kitchen\\Mixing"}}};
        thing.Owner().Add<ZDEFoodItem>().currentState = 0;  // one bite is left of it
        if (std::string_view(name) == "Egg") thing.Owner().Add<ZDEEgg>();
        thing.SetActive(true);
        Step(2);
        Carry({25, 1.5f}, {30, 4});
        return !pot.IsEmptyInventory();
    };
    EXPECT_FALSE(put("Egg"));
    EXPECT_TRUE(put("Eggplant"));
}
