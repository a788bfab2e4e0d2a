#include "engine/device/Settings.h"
#include <bit>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>
#include "engine/device/Files.h"

using engine::Files::FileExists, engine::Files::Persistent, engine::Files::UseRoot;

namespace {
struct Settings : testing::Test {
    std::string root = testing::TempDir() + "settings-" + std::to_string(getpid());
    Settings() { UseRoot(root, "test"); }
    ~Settings() override { engine::Files::DeleteFolder(root); }
    std::string File() { return Persistent() + "/settings.json"; }
};
}

using Store = engine::Settings;

TEST_F(Settings, SurviveAKillToTheBit) {
    pid_t player = fork();
    if (player == 0) {
        Store::Set("UserGroup", 0.1f);
        Store::Set("whole", 3.f);
        Store::Set("count", -5);
        Store::Set("language", "Français");
        kill(getpid(), SIGKILL);
    }
    waitpid(player, nullptr, 0);
    EXPECT_EQ(std::bit_cast<int>(Store::GetFloat("UserGroup")), std::bit_cast<int>(0.1f));
    EXPECT_EQ(Store::GetFloat("whole"), 3);
    EXPECT_EQ(Store::GetInt("count"), -5);
    EXPECT_EQ(Store::GetText("language"), "Français");
}

TEST_F(Settings, AnotherKindReadsAsOtherwise) {
    Store::Set("number", 3);
    EXPECT_EQ(Store::GetFloat("number", 0.5f), 0.5f);
    EXPECT_EQ(Store::GetText("number"), "");
    EXPECT_EQ(Store::GetInt("none", 7), 7);
    Store::Set("number", "now a text");
    EXPECT_EQ(Store::GetInt("number"), 0);
    EXPECT_TRUE(Store::Has("number"));
    Store::Delete("number");
    EXPECT_FALSE(Store::Has("number"));
}

TEST_F(Settings, UnchangedValueWritesNothing) {
    Store::Set("a", 1);
    engine::Files::DeleteFile(File());
    Store::Set("a", 1);
    EXPECT_FALSE(FileExists(File()));
    Store::Set("a", 2);
    EXPECT_TRUE(FileExists(File()));
}

TEST_F(Settings, DamagedFileIsSetAside) {
    for (const char* damage : {"{\"a\": 1", "[1]", ""}) {
        UseRoot(root, "damaged" + std::to_string(std::string_view(damage).size()));
        engine::Files::Replace(File(), damage);
        EXPECT_EQ(Store::GetInt("a", 3), 3);
        EXPECT_FALSE(FileExists(File()));
        EXPECT_EQ(engine::Files::ReadText(File() + ".damaged"), damage);
        Store::Set("a", 4);
        EXPECT_EQ(Store::GetInt("a"), 4);
    }
}

TEST_F(Settings, RefusingDiskLosesNothingWhilePlaying) {
    Store::Set("a", 1);
    engine::Files::CreateFolder(File() + ".part");  // nothing can be written beside the old file
    Store::Set("a", 2);
    EXPECT_EQ(Store::GetInt("a"), 2);
    engine::Files::DeleteFolder(File() + ".part");
    Store::Set("a", 2);  // written now, though the value is the same
    EXPECT_NE(engine::Files::ReadText(File()).find("2"), std::string::npos);
}
