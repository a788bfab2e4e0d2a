#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/ZDUtilities.h"

/// Every spawner of the shipped places that hands something out when it is asked.
class Stores : public testing::TestWithParam<const char*> {
protected:
    std::string folder = testing::TempDir() + "stores-" + std::to_string(getpid());

    void SetUp() override {
        Files::UseRoot(folder, "game");
        ASSERT_TRUE(Scenes::Load(GetParam()));
        FrameLoop::Step(60);
    }
    void TearDown() override {
        Steps::DestroyEverything();
        Files::DeleteFolder(folder);
    }

    static std::string PathOf(const Component& component) {
        std::string path = component.Owner().name;
        for (const Transform* place = component.Place().Parent(); place; place = place->Parent())
            path = place->Owner().name + "/" + path;
        return path;
    }
    /// Into the hand of a doll, where one takes it.
    static bool GiveToSomebody(ZDDraggableObject& thing) {
        for (const auto& socket : ZDUtilities::FindAllComponentsOfType<ZDSocket>(false))
            if (socket->Owner().IsActiveInHierarchy() && socket->Owner().name.ends_with("Hand") && socket->Count() == 0 &&
                socket->Receive(&thing))
                return true;
        return false;
    }
};

// Asked twenty times over, with the things eaten, given to somebody and left lying in another room.
TEST_P(Stores, NeverEndWithoutShowingIt) {
    int stores = 0;
    for (const auto& store : ZDUtilities::FindAllComponentsOfType<ZDClickSpawner>(false)) {
        if (!store || !store->Owner().IsActiveInHierarchy() || !store->canSpawn ||
            store->itemsLeft != ZDClickSpawner::Unlimited)
            continue;
        ++stores;
        std::string path = PathOf(*store);
        for (int i = 0; i < 20 && store->canSpawn && store->itemsLeft != 0; ++i) {
            if (!store->GenerateNewItemOffsetedAndDrop(0, 0)) {
                EXPECT_TRUE(store->OnRanOutOfItems.HasListeners()) << path << " gives nothing at try " << i + 1;
                break;
            }
            Ref<ZDDraggableObject> thing = store->SpawnedDraggable();
            FrameLoop::Step(2);
            if (!thing || i % 3 == 2) {
                if (thing && i % 6 == 5) thing->DestroyMe();
                continue;
            }
            if (Ref<ZDSocket> holder = thing->HoldingSocket()) holder->Remove(thing);
            if (i % 3 == 1 && GiveToSomebody(*thing)) continue;
            thing->SetWorldPosition({60 + static_cast<float>(i % 7), 1});
            thing->BeginDrop();
        }
    }
    EXPECT_GT(stores, 0);
}

INSTANTIATE_TEST_SUITE_P(Places, Stores,
                         testing::Values("Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy", "GemCraftingScene"));
