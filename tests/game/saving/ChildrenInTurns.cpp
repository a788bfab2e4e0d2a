#include "engine/device/Settings.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/slots/local/SaveSlotController.h"
#include "tests/game/saving/SiblingGames.h"

/// Sam and Mia take turns. Each has put the bear somewhere in the hall, and the ball in the yard.
class ChildrenInTurns : public SiblingGames {
protected:
    struct Child {
        const char* name;
        float bear, ball;
    };
    static constexpr Child Sam{"Sam", 55, 105}, Mia{"Mia", 60, 110};

    static void SetPlaying(const Child& child) { Settings::Set(SaveSlotController::SlotPrefsKey, child.name); }
    static const Child& Playing() { return SaveSlotController::Playing() == Sam.name ? Sam : Mia; }
    static const Child& Other() { return &Playing() == &Sam ? Mia : Sam; }
    static std::string Found() { return std::to_string(X("Bear")) + " " + std::to_string(X("Ball")); }
    static std::string Left(const Child& child) {
        return std::to_string(child.bear) + " " + std::to_string(child.ball);
    }
    static bool IsFresh() { return X("Bear") == 50 && X("Ball") == 98; }

    void SetUp() override {
        SiblingGames::SetUp();
        SetPlaying(Sam);
        Play();
        ChangeTo(Mia);
        EXPECT_TRUE(IsFresh());
        Play();
    }
    void Play() {
        Put("Bear", Playing().bear), Put("Ball", Playing().ball);
        sharing.Save();
    }
    void ChangeTo(const Child& child) {
        sharing.ChangeChild(child.name);
        SetPlaying(child);
        Start("North");
    }
    void ExpectBothWorlds() {
        EXPECT_EQ(Found(), Left(Playing()));
        ChangeTo(Other());
        EXPECT_EQ(Found(), Left(Playing()));
    }
};

TEST_F(ChildrenInTurns, AChangeHappensWholeOrNotAtAll) {
    for (bool isDiskFull : {false, true}) {
        bool hasEnded = false;
        for (int changes = 0; !hasEnded; changes += 5) {
            SCOPED_TRACE((isDiskFull ? "full disk, after " : "killed after ") + std::to_string(changes) + " changes");
            files->diskIsFull = isDiskFull;
            files->changesLeft = changes;
            bool isDone = false;
            Log::Try([&] { sharing.ChangeChild(Other().name), isDone = true; });
            hasEnded = std::exchange(files->changesLeft, INT_MAX) >= 0;
            if (isDone && changes % 2 == 0) SetPlaying(Other());  // else it is killed before it notes who plays
            EndProcess();
            Problems();
            Start("North");
            ExpectBothWorlds();
            Problems();
            if (HasFailure()) return;
        }
    }
}

TEST_F(ChildrenInTurns, WhatOneChildLosesCostsTheOtherNothing) {
    ZDGameManager::Reset();
    FrameLoop::Step(10);
    EXPECT_TRUE(IsFresh());
    Play();
    ExpectBothWorlds();

    // With their numbers gone, this child's rooms can't be read. The other one's still name the right pictures.
    EndProcess();
    for (const char* lost : {"assetsData.assets", "assetsData.assets.numbers"}) Files::DeleteFile(folder + lost);
    Start("North");
    Resume();
    EXPECT_TRUE(IsFresh());
    Play();
    Problems();
    ExpectBothWorlds();
    ExpectBothWorlds();
    Problems();
}

TEST_F(ChildrenInTurns, AChildThatIsDeletedTakesItsRoomsAlong) {
    const std::string aside = home + "/shared/v4-children/";
    ASSERT_FALSE(Files::ListFiles(aside + Sam.name, true).empty());
    files->diskIsFull = true;
    files->changesLeft = 0;
    sharing.DeleteRoomsOf(Sam.name);
    files->diskIsFull = false;
    files->changesLeft = INT_MAX;
    EXPECT_FALSE(Files::FolderExists(aside + Sam.name));
    ChangeTo(Sam);
    EXPECT_TRUE(IsFresh());
    ChangeTo(Mia);
    EXPECT_EQ(Found(), Left(Mia));
}
