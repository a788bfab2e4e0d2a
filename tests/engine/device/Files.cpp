#include "engine/device/Files.h"
#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>
#include "engine/device/FileError.h"
#include "engine/device/FileStream.h"
#include "engine/device/LockFile.h"
#include "tests/FullDisk.h"

using namespace engine;

namespace {
struct Files : testing::Test {
    std::string folder = testing::TempDir() + "files-" + std::to_string(getpid());
    Files() { engine::Files::CreateFolder(folder); }
    ~Files() override { engine::Files::DeleteFolder(folder); }
    std::string At(const std::string& name) { return folder + "/" + name; }
};
}

TEST_F(Files, PlainNamesAndPaths) {
    for (auto [name, plain] : {std::pair<std::string_view, bool>{"a.json", true},
                               {"..a", true},
                               {"", false},
                               {".", false},
                               {"..", false},
                               {"a/b", false},
                               {"a\\b", false},
                               {std::string_view("a\0b", 3), false}})
        EXPECT_EQ(engine::Files::IsPlainName(name), plain) << name;
    EXPECT_EQ(engine::Files::Join("a/", "b"), "a/b");
    EXPECT_EQ(engine::Files::Join("a", "/b"), "/b");
}

TEST_F(Files, ListingsAreSortedAndSkipLeftOvers) {
    for (const char* name : {"b", "a", "c.part", "d"}) engine::Files::Replace(At(name), name);
    engine::Files::SetAside(At("d"));
    engine::Files::CreateFolder(At("below/more"));
    engine::Files::Replace(At("below/e"), "");
    EXPECT_EQ(engine::Files::ListFiles(folder), (std::vector{At("a"), At("b")}));
    EXPECT_EQ(engine::Files::ListFiles(folder, true), (std::vector{At("a"), At("b"), At("below/e")}));
    EXPECT_EQ(engine::Files::ListFolders(folder, true), (std::vector{At("below"), At("below/more")}));
    EXPECT_EQ(engine::Files::ReadText(At("d.damaged")), "d");
    EXPECT_THROW(engine::Files::ListFiles(At("none")), FileError);
    EXPECT_THROW(engine::Files::ReadAll(At("none")), FileError);
    EXPECT_THROW(engine::Files::ReadAll(folder), UnreadableFile);
    EXPECT_NO_THROW(engine::Files::DeleteFile(At("none")));
}

TEST_F(Files, FullDiskLeavesTheOldFile) {
    engine::Files::Replace(At("save"), "old");
    {
        FullDisk full(1000);
        EXPECT_THROW(engine::Files::Replace(At("save"), Bytes(5000)), FileError);
    }
    EXPECT_EQ(engine::Files::ReadText(At("save")), "old");
    EXPECT_FALSE(engine::Files::FileExists(At("save.part")));

    FileStream full("/dev/full", FileMode::ReadWrite);
    EXPECT_THROW(full.Write(Bytes(10)), FileError);
}

TEST_F(Files, SeveralWindowsReplaceOneFileAtOnce) {
    engine::Files::UseRoot(folder, "game");
    std::vector<pid_t> windows;
    for (char letter : {'a', 'b', 'c', 'd'}) {
        windows.push_back(fork());
        if (windows.back() != 0) continue;
        try {
            for (int i = 0; i < 300; ++i) engine::Files::Replace(At("save"), std::string(5000, letter));
            _exit(0);
        } catch (const FileError&) {
            _exit(1);
        }
    }
    for (pid_t window : windows) {
        int status = -1;
        waitpid(window, &status, 0);
        EXPECT_EQ(status, 0);
    }
    std::string last = engine::Files::ReadText(At("save"));
    EXPECT_EQ(last, std::string(5000, last.at(0)));
    engine::Files::UseRoot("", "game");
}

TEST_F(Files, KilledWriterLeavesTheOldOrTheNewFileWhole) {
    Bytes a(200'000, std::byte('a')), b(100'000, std::byte('b'));
    engine::Files::Replace(At("save"), a);
    for (int wait = 0; wait < 20; ++wait) {
        pid_t writer = fork();
        if (writer == 0)
            while (true) engine::Files::Replace(At("save"), b), engine::Files::Replace(At("save"), a);
        usleep(200 + wait * 300);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        Bytes left = engine::Files::ReadAll(At("save"));
        ASSERT_TRUE(left == a || left == b) << left.size();
    }
    engine::Files::Replace(At("save"), "goes on");  // whatever the killed one left beside it
    EXPECT_EQ(engine::Files::ReadText(At("save")), "goes on");
}

TEST_F(Files, StreamsReadWriteAndSeek) {
    FileStream file(At("stream"), FileMode::Create);
    file.Write(std::as_bytes(std::span("0123456789", 10)));
    EXPECT_EQ(file.Seek(-4, SeekFrom::End), 6);
    std::array<std::byte, 8> buffer;
    EXPECT_EQ(file.Read(buffer), 4);
    EXPECT_EQ(buffer[0], std::byte('6'));
    EXPECT_EQ(file.Read(buffer), 0);
    file.SetLength(3);
    EXPECT_EQ(file.Length(), 3);
    EXPECT_EQ(file.Position(), 10);
    FileStream moved = std::move(file);
    moved.Close();
    EXPECT_THROW(moved.Write(buffer), FileError);
    EXPECT_EQ(engine::Files::ReadText(At("stream")), "012");
    EXPECT_THROW(FileStream(At("none"), FileMode::ReadWrite), FileError);
}

TEST_F(Files, LocksExcludeEachOtherInOneProcessAndAcross) {
    LockFile first(At("lock"));
    first.Lock();
    {
        LockFile second(At("lock"));
        EXPECT_THROW(second.Lock(), LockBusy);
        first.Unlock();
        EXPECT_NO_THROW(second.Lock());
        EXPECT_THROW(first.Lock(), LockBusy);
    }
    EXPECT_NO_THROW(first.Lock());
    first.Unlock();

    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    pid_t holder = fork();
    if (holder == 0) {
        LockFile other(At("lock"));
        other.Lock();
        if (write(ready[1], "x", 1) == 1) pause();
        _exit(0);
    }
    char byte;
    ASSERT_EQ(read(ready[0], &byte, 1), 1);
    EXPECT_THROW(first.Lock(), LockBusy);
    kill(holder, SIGKILL);
    waitpid(holder, nullptr, 0);
    EXPECT_NO_THROW(first.Lock());  // the system drops a dead holder's lock
    close(ready[0]);
    close(ready[1]);
    try {
        LockFile(folder + "/none/lock");
        FAIL();
    } catch (const LockBusy&) {
        FAIL() << "worth no other try";
    } catch (const FileError&) {
    }
}
