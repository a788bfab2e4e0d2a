#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/tasks/MainThread.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/files/SimpleFileInterface.h"

using namespace FileInterfaceExtensions;

class FileInterface : public testing::Test, public Tracked {
public:
    std::string root = testing::TempDir() + "FileInterface" + std::to_string(getpid());
    SimpleFileInterface files{root};
    std::vector<IFileInterface*> heard;

    void SetUp() override { files.CreateDirectory(root); }
    void TearDown() override { files.DeleteDirectory(root); }
    void Hear(IFileInterface* value) { heard.push_back(value); }
};

TEST_F(FileInterface, TextsAndLines) {
    WriteAllText(files, root + "/a", "a\r\nb\n");
    EXPECT_EQ(ReadAllLines(files, root + "/a"), (std::vector<std::string>{"a", "b", ""}));
    WriteAllLines(files, root + "/a", {"a", "b"});
    EXPECT_EQ(ReadAllText(files, root + "/a"), "a\nb");
    WriteAllText(files, root + "/a", "");
    EXPECT_EQ(ReadAllText(files, root + "/a"), "");
}

TEST_F(FileInterface, NothingLeavesTheRoot) {
    for (std::string path : {root + "Other/x", root + "/../x", root + "/a/..", std::string("/tmp/x"), root})
        EXPECT_THROW(WriteAllText(files, path, "x"), FileError) << path;
    EXPECT_FALSE(files.FileExists(root + "/../x"));
}

TEST_F(FileInterface, FiltersOfFilesAndFolders) {
    files.CreateDirectory(root + "/Restore/deep");
    for (const char* name : {"/a.meta", "/b.metal", "/Restore/c.meta"}) WriteAllText(files, root + name, "");
    EXPECT_EQ(files.GetFiles(root, ".meta", SearchOption::TopDirectoryOnly), std::vector{root + "/a.meta"});
    EXPECT_EQ(files.GetFiles(root, "", SearchOption::AllDirectories).size(), 3u);
    EXPECT_EQ(files.GetDirectories(root, "Restore", SearchOption::AllDirectories).size(), 2u);
}

TEST_F(FileInterface, LocksExcludeEachOther) {
    auto first = files.CreateLockFile(root + "/lock"), second = files.CreateLockFile(root + "/lock");
    first->Lock();
    EXPECT_THROW(second->Lock(), LockBusy);
    first.reset();
    second->Lock();
    EXPECT_THROW(files.CreateLockFile(root + "/missing/lock"), FileError);
}

TEST_F(FileInterface, ChangesAreHeardLaterWithTheLastOne) {
    auto a = std::make_shared<SimpleFileInterface>(root), b = std::make_shared<SimpleFileInterface>(root);
    MainThread::RunPosted();  // what earlier tests changed
    AppFileInterface::FileInterfaceChanged.Add(this, &FileInterface::Hear);
    static std::string line;
    auto listen = +[](const LogLine& logged) { line = logged.text; };
    Log::OnLine.Add(listen);
    AppFileInterface::SetFileInterface(a);
    Log::OnLine.Remove(listen);
    EXPECT_EQ(line,
              "Someone set the interface to: FileInterface.SimpleFileInterface FileInterface.SimpleFileInterface");
    AppFileInterface::SetFileInterface(b);
    AppFileInterface::SetFileInterface(b);
    EXPECT_TRUE(heard.empty());
    MainThread::RunPosted();
    EXPECT_EQ(heard, (std::vector<IFileInterface*>{b.get(), b.get()}));
    AppFileInterface::SetFileInterface(nullptr);
    MainThread::RunPosted();
}
