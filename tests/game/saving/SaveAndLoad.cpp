#include <filesystem>
#include <thread>
#include "engine/device/Device.h"
#include "engine/device/LockFile.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/scene/Assets.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/core/resting/Sight.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/menus/currency/CurrencyManager.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/runtime/device/RuntimeGameInformations.h"
#include "game/saving/folder/ResourceContainerProvider.h"
#include "tests/game/saving/SiblingGames.h"

class SaveAndLoad : public SiblingGames {
public:
    std::string heard;
    Ref<CurrencyType> hearts = Assets::Load<CurrencyType>("Hearts");

    /// The bear starts at x 50 in the hall, the ball at 98 in the yard.
    void PlayAndSave() {
        Put("Bear", 55), Put("Ball", 105);
        sharing.Save();
    }
    static bool IsFresh() { return X("Bear") == 50 && X("Ball") == 98; }
    static bool IsAsSaved() { return X("Bear") == 55 && X("Ball") == 105; }

    void Earn() { hearts->GiveOneCurrency(); }
    void Fail() { throw std::runtime_error("stuck"); }
    void FailInRoom(ZDRoom* room) {
        if (room->RoomTag.RoomName == "Yard") Fail();
    }
    void Note() { heard += sharing.beforeSave ? "saving " : sharing.IsLoading ? "loading " : "idle "; }
    void NoteRestored() { heard += The("Box").Get<ZDSocket>()->Count() == 1 ? "held " : "loose "; }
};

TEST_F(SaveAndLoad, EveryHandlerRunsAndWhatWasRestoredHasStarted) {
    for (Event<>* event : {&sharing.onBeforeSave, &sharing.onAfterSave, &sharing.onBeforeLoad, &sharing.onAfterLoad})
        event->Add(this, &SaveAndLoad::Fail), event->Add(this, &SaveAndLoad::Note);
    sharing.onAfterLoad.Add(this, &SaveAndLoad::NoteRestored);
    The("Box").Get<ZDSocket>()->Receive(&Thing("Bear"));
    FrameLoop::Step(60);
    TravelTo("North");
    EXPECT_EQ(heard, "saving idle loading loading held ");
    std::string complaint = "Please stop testing sharing and wait for a bugfix of this error: stuck\n";
    EXPECT_EQ(Problems(), complaint + complaint + "stuck\nstuck\n");
}

TEST_F(SaveAndLoad, ASceneThatHasNotLoadedIsNotSaved) {
    PlayAndSave();
    Start("North", 1);
    ASSERT_TRUE(IsFresh());
    sharing.Save();
    FrameLoop::Step(10);
    EXPECT_TRUE(IsAsSaved());
}

TEST_F(SaveAndLoad, AfterAPauseTheSceneGoesOn) {
    Ref<SceneObject> bear = &The("Bear");
    Pause(), Resume();
    EXPECT_TRUE(bear);
}

TEST_F(SaveAndLoad, AFailedSaveChangesNothingAndTheGameGoesOn) {
    PlayAndSave();
    Put("Bear", 60);
    Ref<SceneObject> gift = &Stocks::Another(The("Teddy"), nullptr);  // which the last good save does not know
    sharing.beforeRoomSave.Add(this, &SaveAndLoad::FailInRoom);
    sharing.onAfterSave.Add(this, &SaveAndLoad::Note);
    Pause(), Resume();
    ExpectOneProblem("stuck");
    EXPECT_EQ(heard, "idle ");  // what came to rest for the save goes on
    EXPECT_FALSE(ZDGameManager::Instance()->loadObject->IsActive());
    EXPECT_EQ(AppFileInterface::FileInterface(), files);
    EXPECT_EQ(X("Bear"), 60);
    EXPECT_TRUE(gift);
    Start("North");
    EXPECT_TRUE(IsAsSaved());
}

TEST_F(SaveAndLoad, WhatIsEarnedDuringASaveThatFailsIsKept) {
    CurrencyManager::AutoInitialize();
    Earn();
    const int before = hearts->Amount();
    sharing.onBeforeSave.Add(this, &SaveAndLoad::Earn);
    sharing.beforeRoomSave.Add(this, &SaveAndLoad::FailInRoom);
    Pause(), Resume();
    ExpectOneProblem("stuck");
    EXPECT_EQ(hearts->Amount(), before + 1);
}

TEST_F(SaveAndLoad, WithAFullDiskFromTheStartThePlayIsKeptOnScreen) {
    Put("Bear", 60);
    files->diskIsFull = true, files->changesLeft = 0;
    Pause(), Resume();
    EXPECT_NE(Problems().find("DISK IS FULL ON SAVE :"), std::string::npos);
    EXPECT_EQ(X("Bear"), 60);
    files->changesLeft = INT_MAX;
}

TEST_F(SaveAndLoad, ADamagedFileCostsOnlyItself) {
    using Damage = void (*)(Bytes&);
    const Damage cut = [](Bytes& bytes) { bytes.resize(bytes.size() * 3 / 4); };
    const Damage garble = [](Bytes& bytes) { std::fill(bytes.begin() + 12, bytes.end(), std::byte{0x7e}); };
    for (std::string file : {"North/Hall.roominfo", "North/Other.data", "North/Save.json", "Save.json",
                             "North/SharedSceneObjectsList.json", "South/SharedSceneObjectsList.json"})
        for (Damage damage : {cut, garble}) {
            SCOPED_TRACE(file + (damage == cut ? " cut" : " garbled"));
            PlayAndSave();
            Start("South");
            TravelTo("FarNorth");
            Bytes bytes = Files::ReadAll(folder + file);
            damage(bytes);
            EndProcess();
            Files::Replace(folder + file, bytes);

            Start("North");
            ExpectOneProblem(file + " is damaged and was set aside");
            EXPECT_EQ(Files::ReadAll(folder + file + ".damaged"), bytes);
            EXPECT_EQ(X("Bear"), file == "North/Hall.roominfo" ? 50 : 55);
            EXPECT_EQ(X("Ball"), 105);
            TravelTo("North");
            EXPECT_EQ(Problems(), "");
        }
}

TEST_F(SaveAndLoad, WhatWasCarriedToAnotherRoomIsThereOnceThoughOneOfTheTwoIsLost) {
    for (const char* lost : {"Hall", "Yard"})
        for (bool isMissing : {false, true}) {
            SCOPED_TRACE(std::string(lost) + (isMissing ? " is missing" : " is damaged"));
            Put("Bear", 100), Put("Stone", 102);  // the stone stays in this place
            sharing.Save();
            const std::string file = folder + "North/" + lost + ".roominfo";
            isMissing ? Files::DeleteFile(file) : Files::Replace(file, Bytes());
            Start("North");
            ExpectOneProblem(file + " is " + (isMissing ? "missing" : "damaged"));
            const bool isKept = lost == std::string("Hall");
            EXPECT_EQ(X("Bear"), isKept ? 100 : 50);
            EXPECT_EQ(X("Stone"), isKept ? 102 : 51.5f);
        }
}

TEST_F(SaveAndLoad, AnEmptiedRecordResetsNothing) {
    PlayAndSave();
    EndProcess();
    Files::Replace(folder + "North/Save.json", Bytes());
    Start("North");
    EXPECT_TRUE(IsAsSaved());
    EXPECT_FALSE(ZDSaveManager::Instance()->versioning.IsUpdateInstall());
}

TEST_F(SaveAndLoad, AKillWhileTheRecordsAreWrittenLeavesThemWhole) {
    std::string whole = Files::ReadText(folder + "North/Save.json");
    files->changesLeft = 1;
    ZDSaveManager::Instance()->Save();
    files->changesLeft = INT_MAX;
    Problems();
    EXPECT_EQ(Files::ReadText(folder + "North/Save.json"), whole);
}

TEST_F(SaveAndLoad, ANewerBuildResetsAllGamesOnce) {
    PlayAndSave();
    Start("South");
    sharing.Save();
    for (const char* kept : {"North/map.mgi", "South/zqv_coins"}) Files::Replace(folder + kept, Bytes());
    int resets = Resets();
    int64_t& date = RuntimeGameInformations::Instance()->buildDate;
    ++date;
    Start("North");
    EXPECT_TRUE(IsFresh());
    std::string left;
    for (const std::string& file : Files::ListFiles(folder, true)) left += file.substr(folder.size()) + " ";
    EXPECT_EQ(left, "North/Save.json North/map.mgi Save.json South/Save.json South/zqv_coins assetsData.assets "
                    "assetsData.assets.numbers assetsData.lock ");
    PlayAndSave();
    Start("North");
    EXPECT_TRUE(IsAsSaved());
    EXPECT_EQ(Resets(), resets + 1);
    --date;
}

TEST_F(SaveAndLoad, WhatAnotherAppDidMeanwhileBuildsTheSceneAnew) {
    Ref<SceneObject> bear = &The("Bear");
    Put("Bear", 55), Put("Ball", 105);
    std::string app = std::exchange(Device::Current().app, "com.example.other");
    Pause();
    Device::Current().app = app;
    Resume();
    EXPECT_FALSE(bear);
    EXPECT_TRUE(IsAsSaved());
}

// Its rooms would name their pictures by numbers that no longer hold.
TEST_F(SaveAndLoad, AGameOnScreenDoesNotSaveOverAnotherOnesReset) {
    Put("Bear", 55);
    Files::Replace(folder + "Save.json", std::string_view("commonData\n{\"lastReset\":7}"));
    Pause(), Resume();
    ExpectOneProblem("another game has reset");
    EXPECT_TRUE(IsFresh());
    EXPECT_EQ(Resets(), 7);
}

// Rooms name their pictures by their places in that file.
TEST_F(SaveAndLoad, ADamagedAssetFileCostsNoRoom) {
    const std::string file = folder + "assetsData.assets";
    const Bytes whole = Files::ReadAll(file);
    auto with = [&](size_t at, std::byte value) {
        Bytes bytes = whole;
        bytes.at(at) = value;
        return bytes;
    };
    const std::pair<const char*, std::optional<Bytes>> damages[] = {{"cut", Bytes(whole.begin(), whole.begin() + 100)},
                                                                    {"emptied", Bytes()},
                                                                    {"missing", std::nullopt},
                                                                    {"counts too few", with(1, std::byte{0})},
                                                                    {"counts too many", with(1, std::byte{0x7f})},
                                                                    {"the first hash", with(6, ~whole[6])}};
    PlayAndSave();
    const int resets = Resets();
    for (const auto& [name, bytes] : damages) {
        SCOPED_TRACE(name);
        EndProcess();
        if (bytes) Files::Replace(file, *bytes);
        else Files::DeleteFile(file);
        Start("North");
        EXPECT_TRUE(IsAsSaved());
        EXPECT_EQ(Resets(), resets);
        EXPECT_TRUE(Files::ReadAll(file) == whole);
        Problems();
    }
}

TEST_F(SaveAndLoad, WhatThePlayerResetsCanBeBroughtBack) {
    PlayAndSave();
    sharing.DeleteAllSavesOfGames();
    EndProcess();
    Start("North");
    ASSERT_TRUE(IsFresh());
    EndProcess();
    BringBack();
    Start("North");
    EXPECT_TRUE(IsAsSaved());
}

TEST_F(SaveAndLoad, WhatTheGameItselfResetsCanBeBroughtBack) {
    PlayAndSave();
    EndProcess();
    for (const char* lost : {"assetsData.assets", "assetsData.assets.numbers"}) Files::DeleteFile(folder + lost);
    for (int starts = 0; starts < 2; ++starts) {  // the second has nothing to put in place of the old files
        Start("North");
        Resume();
        EXPECT_TRUE(IsFresh());
        Problems();
        Files::DeleteFile(folder + "assetsData.assets.numbers");
    }
    EndProcess();
    BringBack();
    Start("North");
    EXPECT_TRUE(IsAsSaved());
}

/// The shared pictures have taken the last of the disk. Once they are gone, the game is killed after so many changes.
class FilledDisk : public FailingFiles {
public:
    std::string pictures;
    int changesUntilKilled = INT_MAX;
    using FailingFiles::FailingFiles;
    FileStream CreateFile(const std::string& path) override {
        const bool wasFull = std::exchange(diskIsFull, Files::ReadAll(pictures).size() > 4);
        if (diskIsFull) changesLeft = 0;
        else if (wasFull) changesLeft = changesUntilKilled;
        return FailingFiles::CreateFile(path);
    }
};

TEST_F(SaveAndLoad, AResetHappensWholeOrNotAtAll) {
    for (bool isDiskFull : {false, true}) {
        bool hasEnded = false;
        for (int changes = 0; !hasEnded; ++changes) {
            SCOPED_TRACE((isDiskFull ? "full disk, after " : "after ") + std::to_string(changes) + " changes");
            if (changes == 0 || IsFresh()) PlayAndSave();
            auto filled = std::make_shared<FilledDisk>(Files::AppFiles());
            filled->pictures = folder + "assetsData.assets";
            filled->changesUntilKilled = changes;
            std::shared_ptr<FailingFiles> disk = isDiskFull ? filled : files;
            disk->changesLeft = changes;
            AppFileInterface::SetFileInterface(disk);
            Log::Try([&] { sharing.DeleteAllSavesOfGames(); });
            AppFileInterface::SetFileInterface(files);
            hasEnded = std::exchange(disk->changesLeft, INT_MAX) >= 0;
            EndProcess();
            Problems();
            Start("North");
            EXPECT_TRUE(IsFresh() || (IsAsSaved() && !hasEnded)) << X("Bear") << " " << X("Ball");
            const std::string problems = Problems();  // refused twice, it has cost this game's shared pictures
            ASSERT_TRUE(problems.empty() || problems.ends_with("assets are made again\n")) << problems;
        }
    }
}

TEST_F(SaveAndLoad, AResetMakesRoomOnAFullDisk) {
    PlayAndSave();
    auto disk = std::make_shared<FilledDisk>(Files::AppFiles());
    disk->pictures = folder + "assetsData.assets";
    disk->diskIsFull = true;
    AppFileInterface::SetFileInterface(disk);
    sharing.DeleteAllSavesOfGames();
    AppFileInterface::SetFileInterface(files);
    EndProcess();
    Start("North");
    EXPECT_TRUE(IsFresh());
}

TEST_F(SaveAndLoad, AResetThatAFullDiskRefusesCostsNothing) {
    files->diskIsFull = true;
    files->changesLeft = 0;
    Log::Try([&] { sharing.DeleteAllSavesOfGames(); });
    files->changesLeft = INT_MAX;
    PlayAndSave();
    for (int changes : {0, INT_MAX}) {  // full again at the next start
        EndProcess();
        files->changesLeft = changes;
        Start("North");
        EXPECT_TRUE(IsAsSaved());
        EXPECT_NE(Problems().find("assets are made again\n"), std::string::npos);
    }
    EndProcess();
    Start("North");
}

TEST_F(SaveAndLoad, NoFlippedBitMakesASaveOlder) {
    ZDSaveManager& records = *ZDSaveManager::Instance();
    const std::string file = folder + "North/Save.json";
    const Bytes whole = Files::ReadAll(file);
    int older = 0;
    const std::string text = Files::ReadText(file);
    const size_t dates = text.find('['), end = text.find(']');
    ASSERT_NE(end, text.npos);
    for (size_t bit = 8 * dates; bit < 8 * end; ++bit) {
        Bytes flipped = whole;
        flipped[bit / 8] ^= static_cast<std::byte>(1 << bit % 8);
        Files::Replace(file, flipped);
        records.versioning = {};
        records.Load();
        older += !records.versioning.recievedGameUpdates.empty() && records.versioning.IsUpdateInstall();
    }
    EXPECT_EQ(older, 0);
    Problems();
}

TEST_F(SaveAndLoad, AnAdFindsTheGameSavedUnlessAChildWouldSeeThat) {
    bool (*yes)() = [] { return true; };
    ZDGameManager& game = *ZDGameManager::Instance();
    Put("Bear", 55), Put("Ball", 105);
    sharing.onBeforeSave.Add(this, &SaveAndLoad::Note);
    heard.clear();
    game.isUnderWay.Add(yes);
    game.SaveUnlessUnderWay();
    EXPECT_EQ(heard, "");
    game.isUnderWay.Remove(yes);
    game.SaveUnlessUnderWay();
    EXPECT_NE(heard, "");
    EXPECT_TRUE(IsAsSaved());
    EndProcess();
    Start("North");
    EXPECT_TRUE(IsAsSaved());
}

TEST_F(SaveAndLoad, AFailureThatNoResetCuresDoesNotLoop) {
    int resets = Resets();
    auto provider = Assets::Load<ResourceContainerProvider>("ResourceContainerProvider");
    std::string path = std::exchange(provider->AssetPath, "nowhere");
    sharing.onAfterLoad.Add(this, &SaveAndLoad::Note);
    Start("North");
    for (int i = 0; i < 3; ++i) Resume();
    provider->AssetPath = path;
    EXPECT_EQ(Problems(), "nowhere is invalid!\nnowhere is invalid!\n");
    EXPECT_EQ(heard, "loading ");
    EXPECT_EQ(Resets(), resets + 1);
}

TEST_F(SaveAndLoad, ALockThatCannotBeOpenedCostsNothing) {
    PlayAndSave();
    Files::DeleteFile(folder + "assetsData.lock"), Files::CreateFolder(folder + "assetsData.lock");
    Start("North");
    ExpectOneProblem("assetsData.lock is damaged and was set aside");
    EXPECT_TRUE(IsAsSaved());
}

TEST_F(SaveAndLoad, ASaveWaitsForTheLock) {
    engine::LockFile other(folder + "assetsData.lock");
    other.Lock();
    bool savedEarly = true;
    std::jthread holder([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        savedEarly = Files::FileExists(folder + "North/Hall.roominfo");
        other.Unlock();
    });
    sharing.Save();
    holder.join();
    EXPECT_FALSE(savedEarly);
    EXPECT_TRUE(Files::FileExists(folder + "North/Hall.roominfo"));
}

TEST_F(SaveAndLoad, ASharedRoomIsOneForAllGamesAndIsReadAfterEachPause) {
    Put("Stone", 150);
    sharing.Save();
    EXPECT_TRUE(Files::FileExists(folder + "Lobby.roominfo"));
    Start("South");
    EXPECT_EQ(X("Stone"), 150);
    Ref<SceneObject> stone = &The("Stone");
    Pause(), Resume();
    EXPECT_FALSE(stone);
    EXPECT_EQ(X("Stone"), 150);
}

TEST_F(SaveAndLoad, AnAppThatIsCalledToTheFrontForgetsItsLastRoom) {
    ZDSaveManager& records = *ZDSaveManager::Instance();
    for (std::string app : {std::string("com.example.other"), Device::Current().app}) {
        Pause();
        records.LastRoom->SetValue(std::string("Yard"));
        records.commonData.showInFront = app;
        records.Save();
        Resume();
        bool isMeant = app == Device::Current().app;
        EXPECT_EQ(records.LastRoom->Value(), isMeant ? "" : "Yard");
        EXPECT_EQ(records.commonData.showInFront, isMeant ? "" : app);
    }
}
