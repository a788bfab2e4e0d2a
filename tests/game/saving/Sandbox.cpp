#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include "engine/device/Files.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/files/FileInterfaceSandbox.h"
#include "tests/game/saving/FailingFiles.h"

using namespace FileInterfaceExtensions;

class Sandbox : public testing::Test {
protected:
    using Contents = std::map<std::string, std::string>;
    const Contents before{{"a", "old a"}, {"b", "old b"}, {"game/c", "old c"}};
    const Contents after{{"a", "new a"}, {"game/c", "new c"}, {"game/d", "new d"}};

    std::string home = testing::TempDir() + "Sandbox" + std::to_string(getpid()), root = home + "/shared";
    std::shared_ptr<FailingFiles> files;

    void SetUp() override {
        Files::DeleteFolder(home);
        Files::UseRoot(home, "game");
        files = std::make_shared<FailingFiles>(root);
        files->CreateDirectory(root + "/game");
        for (auto& [name, text] : before) WriteAllText(*files, root + "/" + name, text);
    }
    void TearDown() override { Files::DeleteFolder(home); }

    FileInterfaceSandbox Changed() {
        FileInterfaceSandbox sandbox(files);
        sandbox.CreateDirectories();
        sandbox.DeleteFile(root + "/b");
        sandbox.DeleteFile(root + "/a");
        for (auto& [name, text] : after) WriteAllText(sandbox, root + "/" + name, text);
        return sandbox;
    }

    Contents OnDisk() const {  // with whatever is left over
        Contents found;
        for (auto& entry : std::filesystem::recursive_directory_iterator(root))
            if (entry.is_regular_file())
                found[entry.path().string().substr(root.size() + 1)] = Files::ReadText(entry.path());
        return found;
    }
};

TEST_F(Sandbox, ShowsItsChangesAndKeepsThemUntilItFinishes) {
    FileInterfaceSandbox sandbox = Changed();
    sandbox.CreateDirectory(root + "/new");
    sandbox.DeleteDirectory(root + "/game");  // not its own
    EXPECT_EQ(ReadAllText(sandbox, root + "/a"), "new a");
    EXPECT_FALSE(sandbox.FileExists(root + "/b"));
    EXPECT_THROW(sandbox.OpenFileReadOnly(root + "/b"), FileError);
    EXPECT_THROW(sandbox.CreateLockFile(root + "/lock"), FileError);
    EXPECT_EQ(sandbox.GetFiles(root, "", SearchOption::AllDirectories),
              (std::vector{root + "/a", root + "/game/c", root + "/game/d"}));
    EXPECT_EQ(sandbox.GetDirectories(root, "", SearchOption::TopDirectoryOnly),
              (std::vector{root + "/game", root + "/new"}));
    EXPECT_EQ(OnDisk(), before);
    EXPECT_FALSE(files->DirectoryExists(root + "/new"));

    sandbox.Finish();
    EXPECT_EQ(OnDisk(), after);
    EXPECT_TRUE(files->DirectoryExists(root + "/new"));
    EXPECT_TRUE(Files::ListFiles(Files::Cache(), true).empty());
}

TEST_F(Sandbox, OneThatNeverFinishedLeavesNothingToTheNext) {
    Changed();
    EXPECT_TRUE(Files::ListFiles(Files::Cache(), true).empty());
    FileInterfaceSandbox next(files);
    EXPECT_EQ(next.GetFiles(root + "/game", "", SearchOption::AllDirectories), std::vector{root + "/game/c"});
    next.Finish();
    EXPECT_EQ(OnDisk(), before);
}

TEST_F(Sandbox, AKillAtAnyStepOfFinishingLeavesAllOrNothing) {
    for (bool canRename : {true, false}) {
        bool isSaved = false, ended = false;
        for (int changes = 0; !ended; ++changes) {
            SetUp();
            FileInterfaceSandbox sandbox = Changed();
            files->canRename = canRename;
            files->changesLeft = changes;
            try {
                sandbox.Finish();
                ended = true;
            } catch (const FileError&) {
            }
            files->changesLeft = INT_MAX;
            FileInterfaceSandbox::FinishInterrupted(*files);
            isSaved |= OnDisk() == after;
            EXPECT_EQ(OnDisk(), isSaved ? after : before) << "after " << changes << " changes, renaming: " << canRename;
        }
        EXPECT_TRUE(isSaved);
    }
}

TEST_F(Sandbox, AFullDiskLeavesTheOldFilesAndNothingElse) {
    FileInterfaceSandbox sandbox = Changed();
    files->diskIsFull = true;
    files->canRename = false;
    files->changesLeft = 5;  // the second copy
    EXPECT_THROW(sandbox.Finish(), FileError);
    EXPECT_EQ(OnDisk(), before);
}

TEST_F(Sandbox, AJournalCannotReachOutOfTheRoot) {
    Files::Replace(home + "/diary", std::string_view("mine"));
    WriteAllText(*files, root + "/Commit.journal", "-../diary\n-" + home + "/diary\n");
    FileInterfaceSandbox::FinishInterrupted(*files);
    EXPECT_TRUE(Files::FileExists(home + "/diary"));
}
