#include <algorithm>
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/fairy/patches/ZDCFairyCarrotSpawn.h"
#include "game/fairy/patches/ZDCFairyRuneIceManager.h"

/// What hands things out in the shipped places.
class Stores : public testing::Test {
protected:
    std::string folder = testing::TempDir() + "stores-" + std::to_string(getpid());

    void Open(const char* place) {
        Files::UseRoot(folder, "game");
        ASSERT_TRUE(Scenes::Load(place));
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
            if (socket->Owner().IsActiveInHierarchy() && socket->Owner().name.ends_with("Hand") &&
                socket->DraggableParent() && socket->Count() == 0 && socket->Receive(&thing))
                return true;
        return false;
    }
    static bool LiesUnused(const ZDClickSpawner& store) {
        return std::ranges::any_of(ZDUtilities::FindAllComponentsOfType<ZDDraggableObject>(false),
                                   [&](const Ref<ZDDraggableObject>& thing) {
                                       return thing->Active() && !thing->IsInUse() &&
                                              std::ranges::count(store.blueprintsToSpawn, thing->IdentifierID()) > 0;
                                   });
    }
    /// Asks each store twenty times, with the things eaten, given to somebody and left lying in another room.
    static int EmptyAll() {
        int stores = 0;
        for (const auto& store : ZDUtilities::FindAllComponentsOfType<ZDClickSpawner>(false)) {
            if (!store || !store->Owner().IsActiveInHierarchy() || !store->canSpawn ||
                store->itemsLeft != ZDClickSpawner::Unlimited)
                continue;
            ++stores;
            std::string path = PathOf(*store);
            std::vector<Ref<ZDDraggableObject>> given;
            for (int i = 0; i < 20 && store->canSpawn && store->itemsLeft != 0; ++i) {
                if (!store->GenerateNewItemOffsetedAndDrop(0, 0)) {
                    EXPECT_TRUE(store->OnRanOutOfItems.HasListeners() || !LiesUnused(*store))
                        << path << " gives nothing at try " << i + 1;
                    break;
                }
                EXPECT_TRUE(std::ranges::all_of(given, &ZDDraggableObject::HaveASocketParent))
                    << path << " robs somebody";
                Ref<ZDDraggableObject> thing = store->SpawnedDraggable();
                FrameLoop::Step(2);
                if (!thing || i % 3 == 2) {
                    if (thing && i % 6 == 5) thing->DestroyMe();
                    continue;
                }
                if (Ref<ZDSocket> holder = thing->HoldingSocket()) holder->Remove(thing);
                if (i % 3 == 1 && GiveToSomebody(*thing)) {
                    given.push_back(thing);
                    continue;
                }
                thing->SetWorldPosition({60 + static_cast<float>(i % 7), 1});
                thing->BeginDrop();
            }
        }
        return stores;
    }
};

TEST_F(Stores, TakeBackOnlyWhatLiesUnused) {
    for (const char* place : {"Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy", "GemCraftingScene"}) {
        Open(place);
        EXPECT_GT(EmptyAll(), 0) << place;
        TearDown();
    }
}

// All that shows is picked at once, as a quick child does, and half of it stays lying about until the next round.
TEST_F(Stores, PatchesGoOnGrowing) {
    Open("4_Fairy");
    auto pickAll = [](const std::vector<Ref<ZDClickSpawner>>& spots) {
        std::vector<Ref<ZDDraggableObject>> picked;
        for (const Ref<ZDClickSpawner>& spot : spots)
            if (spot->Owner().Get<Collider>()->IsEnabled() && spot->GenerateNewItemOffsetedAndDrop(0, 0))
                picked.push_back(spot->SpawnedDraggable());
        return picked;
    };
    auto carrots = ZDUtilities::FindComponent<ZDCFairyCarrotSpawn>();
    auto ice = ZDUtilities::FindComponent<ZDCFairyRuneIceManager>();
    std::vector<Ref<ZDDraggableObject>> lying;
    for (int round = 0; round < 20; ++round) {
        for (const auto& spots : {carrots->carrots, ice->ice}) {
            std::vector<Ref<ZDDraggableObject>> picked = pickAll(spots);
            EXPECT_GE(picked.size(), 2u) << "in round " << round;
            for (size_t i = 0; i < picked.size(); ++i)
                if (i % 2 == 0) picked[i]->DestroyMe();
                else lying.push_back(picked[i]);
        }
        if (round % 2 == 1)
            for (const auto& thing : std::exchange(lying, {})) thing->DestroyMe();
        FrameLoop::Step(620);
    }
}
