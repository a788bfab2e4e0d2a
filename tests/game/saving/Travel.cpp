#include "game/characters/ZDECharacterController.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/SharedLists.h"
#include "game/saving/travel/Travellers.h"
#include "tests/game/saving/SiblingGames.h"

class Travel : public SiblingGames {
public:
    static ZDECharacterController& Doll(const std::string& name) { return *The(name).Get<ZDECharacterController>(); }
    static std::string Holder(const std::string& name) {
        return The(name).Get<ZDShareItem>()->shareInformations.currentGame;
    }

    static void Give(ZDSocket* socket, const std::string& name) {
        Travellers::PullAllOutFromMenu();
        ASSERT_TRUE(socket->Receive(&Thing(name))) << name;
        FrameLoop::Step(40);
    }
    static void Give(const std::string& doll, const std::string& name) { Give(Doll(doll).socketData.leftHand, name); }

    /// As a finger does that takes it from the shelf into the hall.
    static void Fetch(const std::string& name) {
        ZDDraggableObject::SimulateOnPointerDown(&Thing(name), &Thing(name), {});
        Put(name, 58);
    }
    static void Bin(const std::string& name) {
        Thing(name).DestroyMe();
        FrameLoop::Step(1);
    }
    /// Sam brings it from North to South, where it is saved in his hand.
    void Export(const std::string& name) {
        Give("Sam", name);
        TravelTo("South");
        Fetch("Sam");
        sharing.Save();
    }
    size_t Homecomers() const { return Files::ListFiles(folder + "North/Restore").size(); }
    void BinTheBear() { Thing("Bear").DestroyMe(); }
};

TEST_F(Travel, WhatMakesTwoObjectsOne) {
    const ShareInformation all[] = {
        {"a", "", 5, 0}, {"b", "", 5, 0}, {"a", "", 3, 0}, {"a", "", 1, 3}, {"a", "", 1, 2}};
    ListOfSharedItems list;
    for (const ShareInformation& identity : all) {
        EXPECT_FALSE(list.ContainsBlueprint(identity)) << identity.ToString();
        list.Add(identity);
    }
    for (const ShareInformation& identity : all) EXPECT_TRUE(list.ContainsBlueprint(identity));
    EXPECT_TRUE(list.ContainsBlueprint({"c", "d", 9, 3}));
}

TEST_F(Travel, AVisitorWhoIsLeftAloneStaysWithItsGame) {
    Give("Sam", "Bear");
    TravelTo("South");
    for (int i = 0; i < 2; ++i) {
        FrameLoop::Step(120);
        EXPECT_TRUE(Doll("Sam").OwnedByMenu());
        EXPECT_TRUE(IsIn("Bear", "Sam"));
        EXPECT_EQ(Holder("Sam"), "North");
        Pause();
        EXPECT_EQ(Count("Sam"), 0u);
        Resume();
    }
    TravelTo("North");
    EXPECT_TRUE(IsIn("Sam", "Hall") && IsIn("Bear", "Sam"));
}

TEST_F(Travel, ADollBelongsWhereItWasLastTouchedAndOnlyMarkedThingsGoAlong) {
    Give("Sam", "Bear");
    for (const char* abroad : {"South", "FarNorth"}) {
        Give(Doll("Sam").socketData.rightHand, "Stone");
        TravelTo(abroad);
        EXPECT_EQ(Count("Stone"), 0u);
        Fetch("Sam");
        TravelTo(abroad);
        EXPECT_TRUE(IsIn("Sam", "Hall") && IsIn("Bear", "Sam"));

        TravelTo("North");
        EXPECT_TRUE(Doll("Sam").OwnedByMenu() && IsIn("Bear", "Sam"));
        EXPECT_EQ(Holder("Sam"), abroad);
        EXPECT_TRUE(IsIn("Stone", "Hall"));
        EXPECT_EQ(X("Stone"), 51.5f);
        Fetch("Sam");
        sharing.Save();
        EXPECT_TRUE(Files::ReadAll(folder + "SharedObjects/" + abroad + ".objects.meta").empty());
    }
}

TEST_F(Travel, OneOfTheMiddleLeavesAFileAndTheOthersStayWhole) {
    TravelTo("South");
    Fetch("Nora");
    TravelTo("FarNorth");
    EXPECT_EQ(Holder("Sam") + Holder("Nora") + Holder("Baby"), "NorthSouthNorth");
}

TEST_F(Travel, AHiddenDollIsNeitherSentNorLost) {
    Doll("Sam").HideCharacter();
    TravelTo("South");
    EXPECT_EQ(Count("Sam"), 0u);
    TravelTo("North");
    EXPECT_EQ(Count("Sam"), 1u);
}

TEST_F(Travel, ADollThatIsInNoRoomsFileComesBackWithAllItHolds) {
    Give("Sam", "Stone");
    The("Sam").Place().SetParent(The("Hall").Place().Child("Fixed"));
    for (int i = 0; i < 2; ++i) TravelTo("North");
    EXPECT_TRUE(IsIn("Stone", "Sam"));
}

TEST_F(Travel, ABabyInArmsIsThereOnce) {
    Give("Sam", "Baby");
    TravelTo("South");
    EXPECT_TRUE(IsIn("Baby", "Sam"));
    Pause(), Resume();  // the baby is dropped with its carrier

    Fetch("Baby");
    TravelTo("North");
    EXPECT_EQ(Count("Baby") + Count("Sam"), 2u);
    EXPECT_FALSE(IsIn("Baby", "Sam"));
}

TEST_F(Travel, WhatCameHomeIsNotAlsoInAVisitorsHand) {
    Export("Bear");
    Bin("Bear");
    Start("North");  // South was killed: its file still has the bear in Sam's hand
    EXPECT_FALSE(IsIn("Bear", "Sam"));
    TravelTo("South");
    EXPECT_EQ(Count("Bear"), 0u);
}

TEST_F(Travel, WhatLeavesWithADollUndressesNobody) {
    Thing("Beanie").startSocket = Doll("Nora").socketData.hat->Owner().Get<ZDIdentifier>()->ID;
    Give(Doll("Sam").socketData.hat, "Beanie");
    Give(Doll("Nora").socketData.hat, "Crown");
    TravelTo("South");
    Fetch("Sam");
    TravelTo("North");
    EXPECT_TRUE(IsIn("Crown", "Nora") && IsIn("Beanie", "Sam"));
}

TEST_F(Travel, TheBagTakesThePlaceOfEachGamesOwn) {
    Give(The("Bag").Get<ZDSocket>(), "Bear");
    TravelTo("South");
    EXPECT_TRUE(IsIn("Bear", "Bag"));
    Give(The("Bag").Get<ZDSocket>(), "Pebble");  // is not marked, so the bag stays North's
    TravelTo("South");
    EXPECT_TRUE(IsIn("Pebble", "Hall"));

    Give(The("Bag").Get<ZDSocket>(), "SouthToy");
    TravelTo("North");
    EXPECT_TRUE(IsIn("Bear", "Bag") && IsIn("SouthToy", "Bag"));
}

TEST_F(Travel, AKillAtAnyStepOfASaveLeavesADollInExactlyOneGame) {
    Give("Sam", "Bear");
    sharing.Save();
    std::string from = "North", to = "South";
    for (int changes = 0, moves = 0;; ++changes) {
        SCOPED_TRACE("after " + std::to_string(changes) + " changes");
        Start(to.c_str());
        Fetch("Sam");
        files->replaced.clear(), files->changesLeft = changes;
        Log::Try([&] { sharing.Save(); });
        int left = std::exchange(files->changesLeft, INT_MAX);
        std::vector<std::string> replaced = files->replaced;
        Problems();

        Start(from.c_str());
        std::string holder = Holder("Sam");
        EXPECT_TRUE(IsIn("Bear", "Sam"));
        EXPECT_EQ(IsIn("Sam", "Hall"), holder == from);
        Start(to.c_str());
        EXPECT_EQ(Holder("Sam"), holder);
        EXPECT_EQ(IsIn("Sam", "Hall"), holder == to);
        ASSERT_EQ(Problems(), "");

        if (left >= 0) {  // it ran to its end
            auto turn = [&](const std::string& file) {
                return std::ranges::find(replaced, folder + file) - replaced.begin();
            };
            EXPECT_LT(turn(to + "/Hall.roominfo"), turn("SharedObjects/" + to + ".objects"));
            EXPECT_LT(turn("SharedObjects/" + to + ".objects.meta"), turn(to + "/" + ShareFolder::ListName));
            EXPECT_LT(turn(to + "/" + ShareFolder::ListName), turn("SharedObjects/" + from + ".objects"));
            EXPECT_GT(moves, 0) << "no interrupted save was ever completed";
            break;
        }
        if (holder == to) std::swap(from, to), ++moves;
    }
}

TEST_F(Travel, DamagedCharacterFilesKeepWhatIsWhole) {
    for (std::string file : {"SharedObjects/North.objects", "SharedObjects/North.objects.meta"}) {
        SCOPED_TRACE(file);
        sharing.Save();
        Bytes bytes = Files::ReadAll(folder + file);
        bytes.resize(bytes.size() - 3);
        Files::Replace(folder + file, bytes);
        for (int start = 0; start < 2; ++start) {
            Start("South");
            if (start == 0) ExpectOneProblem("is damaged");
            EXPECT_EQ(Count("Sam") + Count("Nora") + Count("Baby"), 2u);
        }
        Start("North");
        EXPECT_EQ(Count("Sam") + Count("Nora") + Count("Baby"), 3u);
    }
}

TEST_F(Travel, TheListOfImportsHasWornClothesButNoLooseOnes) {
    auto isImported = [&](const std::string& name) {
        sharing.Save();
        ShareFolder south(sharing.ShareFolderDirectory(), "South");
        return SharedLists(south)
            .LoadListOfSharedItems(south.othersGameSharableList)
            .ContainsBlueprint(The(name).Get<ZDShareItem>()->shareInformations);
    };
    Give(Doll("Sam").socketData.hat, "Crown");
    Give(Doll("Nora").socketData.leftHand, "Bear");
    TravelTo("South");
    Fetch("Sam"), Fetch("Nora");
    Put("Bear", 52), Put("Beanie", 54);
    EXPECT_TRUE(isImported("Crown") && isImported("Bear"));
    EXPECT_FALSE(isImported("Beanie") || isImported("Sam") || isImported("SouthToy"));
}

// ---- going home

TEST_F(Travel, WhatIsThrownAwayAbroadIsBackAtItsStart) {
    Export("Bear");
    Bin("Bear");
    EXPECT_EQ(Count("Bear"), 0u);
    sharing.Save();
    for (int start = 0; start < 2; ++start) {  // the file stays until the room's file has the bear
        Start("North");
        EXPECT_EQ(Homecomers(), 1u);
        EXPECT_TRUE(IsIn("Bear", "Hall") && X("Bear") == 50);
    }
    TravelTo("North");
    EXPECT_EQ(Homecomers(), 0u);
    EXPECT_EQ(X("Bear"), 50);
}

TEST_F(Travel, WhatLayInARoomThatIsLostAbroadIsBackAtItsStart) {
    Export("Bear");
    Put("Bear", 55);
    sharing.Save();
    Files::DeleteFile(folder + "South/Hall.roominfo");
    Start("South");
    ExpectOneProblem("South/Hall.roominfo is missing");
    EXPECT_EQ(Count("Bear"), 0u);
    for (int start = 0; start < 2; ++start) {
        TravelTo("North");
        EXPECT_EQ(X("Bear"), 50);
        TravelTo("South");
        EXPECT_EQ(Count("Bear"), 0u);
    }
}

// The doll has moved away. At home her clothes come back to the copy of her that the room's file still holds.
TEST_F(Travel, ClothesThatAreThrownAwayAbroadAreBackThoughTheirWearerStaysThere) {
    const std::string clothes = Doll("Nora").socketData.outfit->FirstChild()->Owner().name;
    TravelTo("South");
    Fetch("Nora");
    Bin(clothes);
    TravelTo("North");
    FrameLoop::Step(60);
    ASSERT_EQ(Count(clothes), 1u);
    EXPECT_TRUE(IsIn(clothes, "Yard"));
}

// All of its like would come to lie where the first one began.
TEST_F(Travel, WhatWasMadeInPlayIsGoneThoughItIsThrownAwayAbroad) {
    for (int visit = 0; visit < 4; ++visit) {
        const bool isSavedThere = visit % 2 == 1, isSamSentHome = visit >= 2;
        Stocks::Another(The("Bear"), nullptr).name = "Gift";
        Give("Sam", "Gift");
        TravelTo("South");
        Fetch("Sam");
        if (isSavedThere) sharing.Save();
        Bin("Gift");
        EXPECT_EQ(Homecomers(), 0u);
        if (isSamSentHome) Bin("Sam");
        TravelTo("North");
        EXPECT_EQ(Count("Gift"), 0u) << isSavedThere << isSamSentHome;
        Fetch("Sam");
    }
}

TEST_F(Travel, ACookieGoesBackIntoItsJar) {
    The("Cookie1").Place().SetParent(nullptr), The("Cookie1").SetActive(true);
    Export("Cookie1");
    Bin("Cookie1");
    TravelTo("North");
    EXPECT_TRUE(IsIn("Cookie1", "Pool"));
    EXPECT_EQ(The("Jar").Get<ZDSpawnerBase>()->AvailItemsCount(), 2);
}

TEST_F(Travel, AJarIsFullAgainThoughItsCookieStayedAbroad) {
    The("Cookie1").Place().SetParent(nullptr), The("Cookie1").SetActive(true);
    Export("Cookie1");
    auto inJar = [&] { return The("Jar").Get<ZDSpawnerBase>()->AvailItemsCount(); };
    for (int visit = 0; visit < 2; ++visit) {
        TravelTo("North");
        EXPECT_EQ(inJar(), 2);
        EXPECT_EQ(Count("Cookie1"), 2u) << "one in the jar, one in the visitor's hand";
        TravelTo("South");
        EXPECT_TRUE(IsIn("Cookie1", "Sam"));
    }
    Bin("Cookie1");
    TravelTo("North");
    EXPECT_EQ(Count("Cookie1"), 1u) << "the one that came home takes the place of the other";
    EXPECT_EQ(inJar(), 2);
}

TEST_F(Travel, WhatIsEatenAtHomeIsThereThoughItStayedAbroad) {
    const float place = X("Cone");
    for (const char* name : {"Cone", "Bear"}) {
        Export(name);
        Doll("Sam").socketData.leftHand->DiscardAll();
        TravelTo("North");
        Fetch("Sam");
    }
    EXPECT_NEAR(X("Cone"), place, 0.1f);
    EXPECT_EQ(Count("Bear"), 0u) << "a toy is where the child has left it";
}

// The plate brings what it served, unless that is at home already, because it was eaten abroad.
TEST_F(Travel, APlateThatStayedAbroadComesBackWithOneMeal) {
    for (int trip = 0; trip < 4; ++trip) {
        Export("Dish");
        const Ref<ZDSocket> hand = Doll("Sam").socketData.leftHand;
        const bool isEaten = trip == 3;
        if (isEaten) hand->FirstChild()->Owner().Below<ZDSocket>()->FirstChild()->DestroyMe();
        hand->DiscardAll();
        TravelTo("North");
        EXPECT_EQ(Count("HotDog"), 1u) << trip;
        EXPECT_TRUE(isEaten || IsIn("HotDog", "Dish")) << trip;
        Fetch("Sam");
    }
}

TEST_F(Travel, WhatHasBecomeTooMuchGoesHomeAtAStartAndNeverAtAPause) {
    const Ref<SceneObject> cookie = &The("Cookie1"), floor = &The("Bear").Place().Parent()->Owner();
    constexpr size_t Many = Stocks::MostInARoom + 4;
    for (size_t i = 0; i < Many; ++i) {
        SceneObject& another = Stocks::Another(*cookie, floor);
        another.name = "Baked" + std::to_string(i);
        another.Place().SetPosition({14 + static_cast<float>(i) / 5, 1});
        another.SetActive(true);
    }
    FrameLoop::Step(60);
    auto lying = [] {
        std::string all;
        for (size_t i = 0; i < Many; ++i) {
            const std::string name = "Baked" + std::to_string(i);
            all += Count(name) > 0 && !IsIn(name, "Pool") ? 'x' : '-';
        }
        return all;
    };
    Pause(), Resume();
    EXPECT_EQ(lying(), std::string(Many, 'x'));
    sharing.Save();
    Start("North");
    EXPECT_EQ(lying(), "----" + std::string(Stocks::MostInARoom, 'x')) << "those that have lain longest";
    EXPECT_EQ(The("Jar").Get<ZDSpawnerBase>()->AvailItemsCount(), 2);
}

TEST_F(Travel, OfWhatLooksAlikeTheFullestBoardGivesItsOldestFirst) {
    const Ref<SceneObject> floor = &The("Bear").Place().Parent()->Owner(), sill = &The("Sill");
    constexpr size_t Many = Stocks::MostInARoom + 2;
    const auto lay = [](std::string name, size_t i, const char* kind, const Ref<SceneObject>& board, Vec3 place) {
        SceneObject& another = Stocks::Another(The(kind), board);
        another.name = name + std::to_string(i);
        another.Place().SetWorldPosition(place);
        another.SetActive(true);
    };
    for (size_t i = 0; i < Many; ++i) {
        lay("Cookie-", i, i % 2 ? "Cookie1" : "Cookie2", floor, {62 + static_cast<float>(i) / 5, 1, 0});
        lay("Bear-", i, "Bear", floor, {52 + static_cast<float>(i) / 5, 1, 0});
    }
    for (size_t i = 0; i < 2; ++i) lay("Fresh-", i, "Cookie1", sill, {63.5f + static_cast<float>(i), 5.05f, 0});
    FrameLoop::Step(60);
    ASSERT_TRUE(IsIn("Fresh-0", "Sill") && IsIn("Fresh-1", "Sill"));
    sharing.Save();
    Start("North");
    std::string lying;
    for (size_t i = 0; i < Many; ++i) {
        const std::string name = "Cookie-" + std::to_string(i);
        lying += Count(name) > 0 && !IsIn(name, "Pool") ? 'x' : '-';
    }
    EXPECT_EQ(lying, "----" + std::string(Many - 4, 'x'));
    EXPECT_TRUE(IsIn("Fresh-0", "Sill") && IsIn("Fresh-1", "Sill"));
    EXPECT_EQ(Count("Teddy"), 1u) << "it looks like the bears, but there is no other one";
}

TEST_F(Travel, ADollThatIsThrownAwayGoesHomeAndToNoOtherGame) {
    Export("Bear");
    TravelTo("FarNorth");
    Fetch("Sam");
    Give(Doll("Sam").socketData.rightHand, "Pebble");
    Bin("Sam");
    EXPECT_TRUE(IsIn("Pebble", "Hall"));
    TravelTo("South");
    EXPECT_EQ(Count("Sam") + Count("Bear"), 0u);
    TravelTo("North");
    EXPECT_TRUE(Doll("Sam").OwnedByMenu() && IsIn("Bear", "Sam"));
    EXPECT_EQ(Count("Pebble"), 0u);
}

TEST_F(Travel, WhatIsThrownAwayAtTheStartOfASaveIsNotSavedToo) {
    Export("Bear");
    sharing.onBeforeSave.Add(this, &Travel::BinTheBear);
    sharing.Save();
    sharing.onBeforeSave.Remove(this, &Travel::BinTheBear);
    Start("North");
    EXPECT_EQ(X("Bear"), 50);
    Start("South");
    EXPECT_EQ(Count("Bear"), 0u);
}

TEST_F(Travel, WhatArrivesDuringPlayOutlastsTheNextSave) {
    Export("Bear");
    Bin("Bear");
    std::string file = Files::ListFiles(folder + "North/Restore").at(0);
    Bytes bear = Files::ReadAll(file);
    Files::DeleteFile(file);
    TravelTo("North");
    Files::Replace(file, bear);
    Pause(), Resume();
    EXPECT_EQ(X("Bear"), 50);
}

TEST_F(Travel, TwoThingsOfOneNameBothGoHome) {
    TravelTo("South");
    for (const char* name : {"Sam", "Nora"}) {
        Fetch(name);
        The(name).Get<ZDShareItem>()->shareInformations.objectID = -1;
        Bin(name);
    }
    EXPECT_EQ(Homecomers(), 2u);
}

TEST_F(Travel, WhatHasNoHomeStaysHere) {
    for (const char* origin : {"Nowhere", "../v4/South"}) {
        TravelTo("South");
        TravelTo("North");
        The("Bear").Get<ZDShareItem>()->shareInformations.originGame = origin;
        Bin("Bear");
        ExpectOneProblem(origin);
        TravelTo("North");
        EXPECT_TRUE(IsIn("Bear", "Hall"));
        EXPECT_TRUE(Files::ListFiles(folder + "South/Restore").empty());
    }
}
