#include <filesystem>
#include "engine/device/Settings.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/saving/slots/local/SaveSlotController.h"
#include "game/saving/travel/Travellers.h"
#include "tests/game/saving/SiblingGames.h"

/// Between two versions of the game the hall is built otherwise.
class RoomsOfToday : public SiblingGames {
protected:
    struct Change {
        std::string line, instead;
    };
    const std::vector<std::string> folders = Files::ContentFolders();
    const std::string north = Files::ReadText(Files::FindContent("North.json"));

    void StartWith(const std::vector<Change>& changes, int frames = 10) {
        std::string text = north;
        for (const auto& [line, instead] : changes) {
            ASSERT_NE(text.find(line), text.npos) << line;
            text.replace(text.find(line), line.size(), instead);
        }
        const std::string today = home + "/content" + std::to_string(++versions);
        Files::CreateFolder(today);
        Files::Replace(today + "/North.json", text);
        std::vector<std::string> more = folders;
        more.insert(more.begin(), today);
        Files::UseContentFolders(more);
        Start("North", frames);
    }
    void TearDown() override {
        SiblingGames::TearDown();
        Files::UseContentFolders(folders);
    }

    static void GiveToSam(const std::string& name) {
        Travellers::PullAllOutFromMenu();
        ASSERT_TRUE(The("Sam").Get<ZDECharacterController>()->socketData.leftHand->Receive(&Thing(name)));
        FrameLoop::Step(40);
    }
    /// As a finger does that takes him from the shelf into the hall.
    void FetchSam() {
        ZDDraggableObject::SimulateOnPointerDown(&Thing("Sam"), &Thing("Sam"), {});
        Put("Sam", 58);
        sharing.Save();
    }
    static std::string PictureOf(const std::string& name) { return Thing(name).Sprites()->MainSprite()->sprite->name; }
    std::vector<std::string> KeptForms() const { return Files::ListFiles(home + "/shared/v4-built"); }
    static void Damage(const std::string& file) {
        Bytes bytes = Files::ReadAll(file);
        bytes[bytes.size() / 2] ^= std::byte{1};
        Files::Replace(file, bytes);
    }

    const std::string
        bear = R"({"blueprint": "StageToy", "name": "Bear", "position": [2, 1]})",
        stone =
            R"({"blueprint": "StageToy", "name": "Stone", "position": [3.5, 1], "picture": "stage-stone", "travels": false},)",
        teddy = R"({"blueprint": "StageToy", "name": "Teddy", "position": [33, 1]})";
    /// One toy is moved, one taken away, one drawn anew, which also fits another place, and one is new.
    const std::vector<Change> changes{
        {bear, R"({"blueprint": "StageToy", "name": "Bear", "position": [9, 1]})"},
        {stone, R"({"blueprint": "StageToy", "name": "Drum", "position": [14, 1]},)"},
        {teddy,
         R"({"blueprint": "StageToy", "name": "Teddy", "position": [33, 1], "picture": "stage-ball", "children": [{"name": "Bow"}], "set": {"ZDDraggableObject.dropPitch": 3, "ZDDraggableObject.socketTags": [{"socketTag": ["Toys\\Shelf"]}]}})"}};

private:
    int versions = 0;
};

TEST_F(RoomsOfToday, WhatTheChildHasLeftAloneIsAsItIsBuiltToday) {
    Start("North", 60);
    sharing.Save();
    StartWith(changes);
    EXPECT_NEAR(X("Bear"), 57, 0.01);
    EXPECT_EQ(Count("Stone"), 0u);
    EXPECT_EQ(Count("Drum"), 1u);
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
    EXPECT_TRUE(Thing("Teddy").ContainsTagType("Toys\\Shelf"));
    EXPECT_EQ(Thing("Teddy").dropPitch, 3);
    EXPECT_EQ(KeptForms().size(), 2u);
    sharing.Save();
    EXPECT_EQ(KeptForms().size(), 1u);
}

TEST_F(RoomsOfToday, WhatTheChildHasChangedStays) {
    Put("Bear", 55), Put("Stone", 56), Put("Teddy", 105);  // the last one lies in the other room
    sharing.Save();
    StartWith(changes);
    EXPECT_EQ(X("Bear"), 55);
    EXPECT_EQ(X("Stone"), 56);
    EXPECT_EQ(X("Teddy"), 105);
    EXPECT_TRUE(IsIn("Teddy", "Yard"));
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
    EXPECT_TRUE(Thing("Teddy").ContainsTagType("Toys\\Shelf"));
    EXPECT_EQ(Thing("Teddy").dropPitch, 3);

    DestroyNow(&The("Drum"));
    sharing.Save();
    StartWith(changes);
    EXPECT_EQ(Count("Drum"), 0u);
    StartWith({{bear, bear + "\n"}});
    EXPECT_EQ(Count("Drum"), 0u);
}

// He stands where it was built.
TEST_F(RoomsOfToday, WhatSomebodyHoldsStaysInTheHand) {
    const Vec2 place = Thing("Bear").WorldPosition();
    GiveToSam("Bear");
    Thing("Sam").SetWorldPosition(Thing("Sam").WorldPosition() + place - Thing("Bear").WorldPosition());
    sharing.Save();
    StartWith(changes);
    EXPECT_TRUE(IsIn("Bear", "Sam"));
}

TEST_F(RoomsOfToday, WhatWasAwayIsRenewedOnceItHasComeHome) {
    const std::string sam = R"({"blueprint": "Sam", "position": [22, 2]})";
    std::vector<Change> all = changes;
    all.push_back({sam, R"({"blueprint": "Sam", "position": [22, 2], "set": {"ZDDraggableObject.dropPitch": 3,
        "Look/Sprites/Outfit/Cardigan:ZDDraggableObject.dropPitch": 3}})"});
    GiveToSam("Teddy");
    TravelTo("South");
    FetchSam();
    for (int i = 0; i < 2; ++i) {
        StartWith(all);
        EXPECT_EQ(PictureOf("Teddy"), "stage-toy");  // in Sam's hand, who waits on the shelf
        sharing.Save();
    }
    Start("North");
    FetchSam();
    Start("North");
    EXPECT_TRUE(IsIn("Bow", "Teddy") && IsIn("Teddy", "Sam") && IsIn("Sam", "Hall"));
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
    EXPECT_EQ(Thing("Sam").dropPitch, 3);
    EXPECT_EQ(Thing("Cardigan").dropPitch, 3);
}

TEST_F(RoomsOfToday, WhatWasThrownAwayElsewhereIsRenewedOnceItIsInARoom) {
    GiveToSam("Teddy");
    TravelTo("South");
    FetchSam();
    StartWith(changes);
    TravelTo("South");
    Thing("Teddy").DestroyMe();
    FrameLoop::Step(1);
    Start("North");
    EXPECT_EQ(PictureOf("Teddy"), "stage-toy");
    sharing.Save();
    Start("North");
    EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
}

// The bear in Sam's hand is called otherwise, and then another one has its old name and place.
TEST_F(RoomsOfToday, WhatIsAwayStaysWhenSomethingElseGetsItsName) {
    const std::string bruin = R"({"blueprint": "StageToy", "name": "Bruin", "position": [2, 1]})";
    GiveToSam("Bear");
    TravelTo("South");
    FetchSam();
    for (const std::string& today : {bruin, bruin + ", " + bear}) {
        StartWith({{bear, today}});
        for (int i = 0; i < 3; ++i) {
            sharing.Save();
            Start("North");
        }
    }
    Start("South");
    EXPECT_TRUE(IsIn("Bear", "Sam"));
}

// The child plays on in the rooms of today, and everything is saved once there is room again.
TEST_F(RoomsOfToday, AFullDiskAtTheStartOfAnUpdateCostsNothing) {
    Put("Ball", 100);
    sharing.Save();
    files->diskIsFull = true, files->changesLeft = 0;
    StartWith({{R"("name": "Yard")", R"("name": "Court")"}});
    Problems();
    files->changesLeft = INT_MAX;
    EXPECT_EQ(X("Ball"), 100);
    Put("Bear", 105);
    Put("Nora", 60);
    sharing.Save();
    for (int i = 0; i < 2; ++i) {
        Start("North");
        EXPECT_EQ(X("Ball"), 100);
        EXPECT_EQ(X("Bear"), 105);
        EXPECT_EQ(Count("Nora"), 1u);
        sharing.Save();
    }
}

// Killed or refused by a full disk, anywhere between the start and the end of its first save.
TEST_F(RoomsOfToday, ARenewalThatIsCutOffBeginsAnew) {
    Put("Stone", 56);
    GiveToSam("Teddy");
    TravelTo("South");
    FetchSam();
    const std::string before = home + "/before", shared = home + "/shared";
    std::filesystem::copy(shared, before, std::filesystem::copy_options::recursive);
    for (const bool isFull : {false, true})
        for (int done = 0, left = -1; left < 0; done += 1 + done / 4) {
            SCOPED_TRACE((isFull ? "full after " : "killed after ") + std::to_string(done) + " changes");
            EndProcess();
            Files::DeleteFolder(shared);
            std::filesystem::copy(before, shared, std::filesystem::copy_options::recursive);
            files->diskIsFull = isFull, files->changesLeft = done;
            StartWith(changes);
            Log::Try([&] { sharing.Save(); });
            left = std::exchange(files->changesLeft, INT_MAX);
            Problems();

            EndProcess();
            Start("North");
            EXPECT_NEAR(X("Bear"), 57, 0.01);
            EXPECT_EQ(X("Stone"), 56);
            EXPECT_EQ(Count("Drum"), 1u);
            FetchSam();
            Start("North");
            EXPECT_EQ(PictureOf("Teddy"), "stage-ball");
            ASSERT_EQ(Problems(), "");
        }
}

TEST_F(RoomsOfToday, WhatIsBroughtBackAfterAResetIsRenewed) {
    Put("Stone", 56);
    sharing.Save();
    sharing.DeleteAllSavesOfGames();
    StartWith(changes);
    sharing.Save();
    EndProcess();
    BringBack();
    Start("North");
    EXPECT_NEAR(X("Bear"), 57, 0.01);
    EXPECT_EQ(X("Stone"), 56);
    DestroyNow(&The("Drum"));
    sharing.Save();
    Start("North");
    EXPECT_EQ(Count("Drum"), 0u);
}

TEST_F(RoomsOfToday, WithoutTheBuiltRoomsNothingChangesButWhatComesLater) {
    for (const char* lost : {"the mark", "the rooms", "a byte"}) {
        SCOPED_TRACE(lost);
        StartWith({});
        sharing.Save();
        const std::string rooms = KeptForms().front();
        if (lost == std::string("the mark"))
            for (const std::string& file : Files::ListFiles(folder + "North"))
                if (file.ends_with(".built")) Files::DeleteFile(file);
        if (lost == std::string("the rooms")) Files::DeleteFile(rooms);
        if (lost == std::string("a byte")) Damage(rooms);
        StartWith(changes);
        if (lost == std::string("a byte")) ExpectOneProblem("its checksum differs");
        EXPECT_EQ(X("Bear"), 50);
        EXPECT_EQ(Count("Drum"), 0u);
        sharing.Save();
        StartWith({changes[0], changes[1]});
        EXPECT_EQ(PictureOf("Teddy"), "stage-toy");
        EndProcess();
        Files::DeleteFolder(home + "/shared");
        Start("North");
    }
}

TEST_F(RoomsOfToday, DamagedRoomsOfTodayAreKeptAnew) {
    sharing.Save();
    const std::string before = KeptForms().front();
    StartWith(changes);
    for (const std::string& file : KeptForms())
        if (file != before) Damage(file);
    Start("North");
    ExpectOneProblem("its checksum differs");
    EXPECT_EQ(X("Bear"), 50);
    sharing.Save();
    Start("North");
    EXPECT_NEAR(X("Bear"), 57, 0.01);
}

TEST_F(RoomsOfToday, EachChildsRoomsGoByTheirOwnBuiltOnes) {
    Settings::Set(SaveSlotController::SlotPrefsKey, "Sam");
    const auto changeTo = [&](const std::string& child) {
        sharing.ChangeChild(child);
        Settings::Set(SaveSlotController::SlotPrefsKey, child);
        Start("North");
    };
    Put("Stone", 56);
    sharing.Save();
    changeTo("Mia");
    sharing.Save();
    StartWith(changes);
    sharing.Save();
    EXPECT_NEAR(X("Bear"), 57, 0.01);
    EXPECT_EQ(KeptForms().size(), 2u);
    changeTo("Sam");
    EXPECT_NEAR(X("Bear"), 57, 0.01);
    EXPECT_EQ(X("Stone"), 56);
    sharing.Save();
    EXPECT_EQ(KeptForms().size(), 1u);
}

// The jar is mended around what the child has put there.
TEST_F(RoomsOfToday, FurnitureGetsWhatItLacks) {
    const std::string
        spawner =
            R"({"type": "ZDClickSpawner", "generateInPointer": true, "TimeBetweenSpawnsEnd": 0, "poolTransform": "Hall/Saved/Jar/Pool", "layer": "S_INTERACTIVE"},)",
        cookies = R"({"blueprint": "StageToy", "name": "Cookie1", "picture": "stage-cookie"},)";
    StartWith({{spawner, ""}, {cookies, ""}});
    The("Bear").Place().SetParent(&The("Jar").Place());
    The("Cookie2").Place().SetParent(The("Hall").Place().Child("Saved"));
    sharing.Save();
    StartWith({});
    EXPECT_EQ(The("Bear").Place().Parent(), &The("Jar").Place());
    EXPECT_EQ(Count("Cookie2"), 1u);
    EXPECT_TRUE(IsIn("Cookie1", "Jar"));
    EXPECT_TRUE(The("Jar").Get<ZDClickSpawner>()->GenerateNewItem());
}

// It goes by its number. What has been used up lies in the store where that happened.
TEST_F(RoomsOfToday, WhatWaitsInAStoreHidesNothingThatIsOut) {
    const std::string out = R"({"blueprint": "StageToy", "name": "Bear", "id": "#Bear", "position": [2, 1]})",
                      in = R"({"blueprint": "Supply", "name": "BearPlace", "position": [4, 1], "holds": [
                          {"blueprint": "StageToy", "name": "Bear", "id": "#Bear"}]})";
    StartWith({{bear, out}});
    Put("Bear", 55);
    sharing.Save();
    StartWith({{bear, in}});
    EXPECT_TRUE(The("Bear").IsActiveInHierarchy());
    EXPECT_EQ(X("Bear"), 55);

    Thing("Bear").DestroyMe();
    FrameLoop::Step(1);
    ASSERT_TRUE(IsIn("Bear", "BearPlace"));
    sharing.Save();
    StartWith({{bear, out}});
    ASSERT_EQ(Count("Bear"), 1u);
    EXPECT_TRUE(The("Bear").IsActiveInHierarchy());
    EXPECT_NEAR(X("Bear"), 50, 0.01);
}

// Nobody sees a board.
TEST_F(RoomsOfToday, WhatLiesBehindSomethingNewComesToTheFront) {
    const std::string jar = R"("name": "Jar", "position": [16, 1])",
                      sill = R"({"blueprint": "Shelf", "name": "Sill", "position": [16, 5], "width": 2},)";
    for (const Change& earlier : {Change{sill, ""}, Change{jar, R"("name": "Jar", "position": [30, 1])"}}) {
        StartWith({earlier});
        The("Bear").Place().SetParent(The("Hall").Place().Child("Saved")->Child("Floor"));
        Thing("Bear").SetWorldPosition({64.45f, 1.3f});  // a strip of it will be seen beside the jar
        sharing.Save();
        StartWith({}, 60);
        const bool hasFallen = Thing("Bear").WorldPositionY() < 1.2f;
        EXPECT_EQ(hasFallen, earlier.line == jar) << Thing("Bear").WorldPositionY();
    }
}

// A bucket that a child has let down. Then the well is gone and a swing has one, or the well is built otherwise.
TEST_F(RoomsOfToday, APartThatPlayHasMovedStaysWithItsFurniture) {
    const auto part = [](const std::string& name, const std::string& picture, const std::string& children = "") {
        return R"({"position": [8, 2], "name": ")" + name + R"(", "children": [)" + children +
               R"(], "components": [{"type": "SpriteRenderer", "sprite": "stage-)" + picture + "\"}]}";
    };
    const auto build = [&](const std::string& furniture) { StartWith({{bear, furniture + ", " + bear}}); };
    const std::string bucket = part("Bucket", "ball");
    build(part("Well", "jar", part("Shaft", "stone", bucket)));
    The("Bucket").Place().SetPosition({8, 0.5f, 0});
    sharing.Save();
    build(part("Swing", "sun", part("Rope", "book") + ", " + part("Seat", "toy") + ", " + bucket));
    EXPECT_TRUE(Count("Bucket") == 1 && IsIn("Bucket", "Swing"));
    EXPECT_EQ(The("Bucket").Place().Position().y, 2);
    build(part("Well", "jar", bucket));
    EXPECT_TRUE(Count("Bucket") == 1 && IsIn("Bucket", "Well"));
    EXPECT_EQ(The("Bucket").Place().Position().y, 0.5f);
}
