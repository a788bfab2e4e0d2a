#include <algorithm>
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/behaviours/carrying/ZDEFadeObject.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/fairy/patches/ZDCFairyCarrotSpawn.h"
#include "game/fairy/patches/ZDCFairyRuneIceManager.h"
#include "game/household/fire/ZDEWoodForFire.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/weather/ZDERainDrop.h"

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
    template <class T> static std::vector<Ref<T>> AllInPlay() {
        auto all = ZDUtilities::FindAllComponentsOfType<T>(false);
        std::erase_if(all, [](const Ref<T>& each) { return !each->Owner().IsActiveInHierarchy(); });
        return all;
    }
    /// As dolls do: what they have is in no socket of the room, and a part of them.
    void Keep(Ref<ZDDraggableObject> thing) {
        thing->LetGo();
        if (Ref<ZDSocket> holder = thing->HoldingSocket()) holder->Remove(thing);
        thing->StopFalling();
        thing->Physics()->SetKinematic(true);
        thing->Place().SetParent(&somebody->Place());
        kept.push_back(thing);
    }

    Ref<ZDDraggableObject> somebody;
    std::vector<Ref<ZDDraggableObject>> kept;
};

// Who does not show that it is empty goes on giving; all others, and places that fill themselves, are full again after
// some minutes.
TEST_F(Stores, GiveTwelveTimesThoughAllOfItIsKept) {
    const std::pair<const char*, size_t> places[] = {{"Home", 13},     {"1_Castle", 12}, {"2_Village", 24},
                                                     {"3_Wizard", 48}, {"4_Fairy", 18},  {"GemCraftingScene", 2}};
    for (auto [place, number] : places) {
        Open(place);
        somebody = Copy(*Assets::Load<SceneObject>("Carried")).Get<ZDDraggableObject>();
        kept.clear();
        auto stores = AllInPlay<ZDClickSpawner>();
        std::erase_if(stores, [](const auto& store) { return store->itemsLeft != ZDClickSpawner::Unlimited; });
        auto racks = AllInPlay<ZDConstantSpawner>();
        EXPECT_GE(stores.size() + racks.size(), number) << place;

        std::vector<Ref<ZDClickSpawner>> empty;
        for (const Ref<ZDClickSpawner>& store : stores) {
            int given = 0;
            for (; given < 12 && store->GenerateNewItemOffsetedAndDrop(0, 0); ++given) {
                FrameLoop::Step(40);  // it may come with a show
                Keep(store->SpawnedDraggable());
            }
            if (given == 12 || store->itemsLeft == 0) continue;  // a popcorn box is filled by its machine
            EXPECT_TRUE(!store->canSpawn || store->mayRunOut) << PathOf(*store) << " gave " << given;
            empty.push_back(store);
        }
        for (const Ref<ZDConstantSpawner>& rack : racks) do
                for (const Ref<Transform>& spot : rack->spawnTargets)
                    if (Ref<ZDDraggableObject> thing = spot->Owner().Below<ZDDraggableObject>()) Keep(thing);
            while (rack->GenerateNewItem());

        FrameLoop::Step(270 * 60);
        for (const Ref<ZDClickSpawner>& store : empty)
            EXPECT_TRUE(store->canSpawn && store->AvailItemsCount() > 0) << PathOf(*store) << " stays empty";
        for (const Ref<ZDConstantSpawner>& rack : racks)
            for (const Ref<Transform>& spot : rack->spawnTargets)
                EXPECT_TRUE(spot->Owner().Below<ZDDraggableObject>()) << PathOf(*spot) << " stays empty";
        for (const Ref<ZDDraggableObject>& thing : kept)
            EXPECT_TRUE(thing && thing->Active() && thing->Place().Parent() == &somebody->Place())
                << (thing ? PathOf(*thing) : "something") << " was taken back";
        TearDown();
    }
}

// Jars, trees and racks: what gives until it is seen to be empty, and food or firewood that is offered several times
// side by side. A larder is filled by the child.
TEST_F(Stores, WhatWasBaredIsFullAgainThoughAllOfItLiesAbout) {
    struct Spot {
        Ref<ZDDraggableObject> thing;
        Vec2 place;
        std::string path;
    };
    auto offered = [] {
        auto things = AllInPlay<ZDDraggableObject>();
        std::erase_if(things, [](const auto& thing) {
            Ref<ZDSocket> socket = thing->HoldingSocket();
            return (!thing->Owner().template Get<ZDEFoodItem>() && !thing->Owner().template Get<ZDEWoodForFire>()) ||
                   thing->IsWithSomebody() || PathOf(*thing).find("/Floor") != std::string::npos ||
                   (socket && socket->socketTag.name == "Kitchen\\Larder");
        });
        return things;
    };
    auto areAlike = [](const ZDDraggableObject& one, const ZDDraggableObject& other) {
        Ref<ZDEFoodItem> food = one.Owner().Get<ZDEFoodItem>(), otherFood = other.Owner().Get<ZDEFoodItem>();
        return food && otherFood ? food->foodSprites == otherFood->foodSprites : !food && !otherFood;
    };
    size_t all = 0;
    for (const char* place : {"Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy"}) {
        Open(place);
        FrameLoop::Step(120);
        const auto things = offered();
        std::vector<Spot> bared;
        for (const Ref<ZDDraggableObject>& thing : things)
            if (std::ranges::any_of(things, [&](const auto& other) {
                    return other != thing && areAlike(*thing, *other) &&
                           (thing->WorldPosition() - other->WorldPosition()).Length() < 4;
                }))
                bared.push_back({thing, thing->WorldPosition(), PathOf(*thing)});
        all += bared.size();

        std::vector<Ref<ZDDraggableObject>> laidOut;
        auto layOut = [&](Ref<ZDDraggableObject> thing) {
            if (Ref<ZDSocket> socket = thing->HoldingSocket()) socket->Discard(thing);
            thing->SetWorldPosition({thing->WorldPositionX(), 0.5f});
            thing->BeginDrop();
            laidOut.push_back(thing);
        };
        for (const Spot& spot : bared) layOut(spot.thing);
        std::vector<Ref<ZDClickSpawner>> jars;
        for (const Ref<ZDClickSpawner>& store : AllInPlay<ZDClickSpawner>()) {
            if (store->itemsLeft != ZDClickSpawner::Unlimited || store->Owner().Below<ZDEFadeObject>(Inactive::Include))
                continue;
            int given = 0;
            for (; given < 12 && store->GenerateNewItemOffsetedAndDrop(0, 0); ++given) {
                FrameLoop::Step(1);
                layOut(store->SpawnedDraggable());
            }
            if (given == 12 || given == 0) continue;
            jars.push_back(store);
            for (; given < 12; ++given)
                layOut(Stocks::Another(laidOut.back()->Owner(), nullptr).Get<ZDDraggableObject>());
        }
        FrameLoop::Step(125 * 60);

        const auto today = offered();
        for (const Spot& spot : bared)
            EXPECT_TRUE(std::ranges::any_of(today,
                                            [&](const auto& thing) {
                                                return thing != spot.thing && areAlike(*thing, *spot.thing) &&
                                                       (thing->WorldPosition() - spot.place).Length() < 0.1f;
                                            }))
                << spot.path << " does not come again";
        for (const Ref<ZDClickSpawner>& jar : jars)
            EXPECT_TRUE(jar->canSpawn && jar->AvailItemsCount() > 0) << PathOf(*jar) << " stays empty";
        for (const Ref<ZDDraggableObject>& thing : laidOut)
            EXPECT_TRUE(thing && thing->Owner().IsActiveInHierarchy())
                << (thing ? PathOf(*thing) : "something") << " is gone";
        TearDown();
    }
    EXPECT_GE(all, 13u);
}

// With some of everything taken out and laid down. Only what falls from trees, and waits behind a door, may come by
// itself.
TEST_F(Stores, NeitherTimeNorAPauseChangesWhatLiesAbout) {
    auto thingsButDolls = [] {  // those that nobody sees go to the shelf; and the gutter drips
        auto all = AllInPlay<ZDDraggableObject>();
        std::erase_if(all, [](const auto& thing) {
            return thing->Owner().template Above<ZDECharacterController>() ||
                   thing->Owner().template Get<ZDERainDrop>();
        });
        return all;
    };
    for (const char* place : {"Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy", "GemCraftingScene"}) {
        Open(place);
        for (const Ref<ZDClickSpawner>& store : AllInPlay<ZDClickSpawner>())
            for (int i = 0; i < 2; ++i) store->GenerateNewItemOffsetedAndDrop(0, 0);
        FrameLoop::Step(40 * 60);  // they roll aside one after the other
        const auto things = thingsButDolls();
        std::vector<Vec2> spots;
        for (const auto& thing : things) spots.push_back(thing->WorldPosition());
        App::Pause();
        App::Resume();
        FrameLoop::Step(5);
        FrameLoop::Settle(600);
        for (size_t i = 0; i < things.size(); ++i)
            EXPECT_TRUE(things[i] && things[i]->Active() && (things[i]->WorldPosition() - spots[i]).Length() < 0.3f)
                << (things[i] ? PathOf(*things[i]) : "something") << " has moved or gone";
        FrameLoop::Step(150 * 60);
        EXPECT_LE(thingsButDolls().size(), things.size() + (place == std::string("4_Fairy") ? 12 : 0)) << place;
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
