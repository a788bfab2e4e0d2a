#include <gtest/gtest.h>
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/saving/hub/AndroidCoreAppFileInterface.h"
#include "game/saving/hub/FileInterfaceConnection.h"
#include "game/saving/records/MapGameItem.h"
#include "game/saving/records/Utils.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

class HubFiles : public testing::Test {
protected:
    std::string home = testing::TempDir() + "HubFiles" + std::to_string(getpid());
    Device& device = Device::Current();

    void SetUp() override {
        Files::UseRoot(home, "game");
        device.packages = {"hub"};
        device.hub = DeviceHub{"Hub", "connects"};
    }
    void TearDown() override {
        device.packages.clear();
        device.hub.reset();
        Files::DeleteFolder(home);
    }
};

TEST_F(HubFiles, GoThroughTheServiceUntilItDies) {
    auto connection = FileInterfaceConnection::TryCreate("hub");
    ASSERT_TRUE(connection);
    auto files = connection->FileInterface();
    files->CreateDirectory("Root/v4");
    FileInterfaceExtensions::WriteAllText(*files, "Root/v4/a.meta", "abc");
    auto lock = files->CreateLockFile("Root/v4/b.lock");
    lock->Lock();
    EXPECT_THROW(files->CreateLockFile("Root/v4/b.lock")->Lock(), LockBusy);
    EXPECT_EQ(files->GetFiles("Root/v4", ".meta", SearchOption::TopDirectoryOnly),
              std::vector<std::string>{"Root/v4/a.meta"});
    EXPECT_THROW(files->FileExists("v4/a.meta"), std::invalid_argument);

    FileStream open = files->OpenFile("Root/v4/a.meta");
    connection->Died();
    EXPECT_THROW(files->FileExists("Root/v4"), FileError);
    EXPECT_EQ(open.Length(), 3);
}

TEST_F(HubFiles, AreNotHadFromAHubThatIsMissingRefusesOrKeepsSilent) {
    EXPECT_FALSE(FileInterfaceConnection::TryCreate("another"));
    for (const char* behaviour : {"refuses", "silent"}) {
        device.hub->behaviour = behaviour;
        EXPECT_FALSE(FileInterfaceConnection::TryCreate("hub", 100)) << behaviour;
    }
}

TEST_F(HubFiles, AreOfferedByTheOtherAppsAlsoWithoutBlocking) {
    device.packages.push_back(device.app);
    auto others = FileInterfaceConnection::GetOthers();
    ASSERT_EQ(others.size(), 1u);
    EXPECT_EQ(others[0]->PackageName, "hub");

    auto task = FileInterfaceConnection::TryCreateAsync("hub", {});
    while (!task.IsDone()) FrameLoop::Step(1);
    EXPECT_TRUE(task.Result() && task.Result()->FileInterface());
}

TEST_F(HubFiles, KeepEveryFieldOfAMapItem) {
    Brenvik::MapGameItem item, again;
    item.mapItemData = {"<today>", 7, "bundle", "123", "scheme", true, false, true, "a?b&c", "1,2", -3};
    EXPECT_FALSE(item.ExistSaveData("7"));
    item.SaveData("7");
    again.LoadData("7");
    EXPECT_TRUE(again.mapItemData == item.mapItemData);
    EXPECT_THROW(item.SaveData("/../7"), FileError);
}

TEST_F(HubFiles, KeepARecordAsJson) {
    using namespace Brenvik::Utils;
    Brenvik::Save save;
    Set(save, "floatKey", 1.5f);
    Set(save, "name", "Ada");
    Set(save, "tooWide", 1.5);
    std::string path = Files::Join(Files::Persistent(), "record.json");
    Serialize_New(path, save);
    EXPECT_EQ(Deserialize_New(path).ToString(), "intKey 0\nfloatKey 1.5\nstringKey empty\nname Ada\nboolKey False\n");

    save.intDictionary.entries.clear();
    Serialize_New(path, save);
    EXPECT_TRUE(Deserialize_New(path).intDictionary.entries.empty()) << "an empty one stays empty";
    EXPECT_TRUE(Deserialize<Brenvik::Save>(Serialize(save))->intDictionary.entries.empty());
    Files::Replace(path, "{}");
    EXPECT_EQ(Deserialize_New(path).ToString(), Brenvik::Save().ToString()) << "what is missing keeps its default";

    EXPECT_EQ(ConvertStringToIntList(ConvertIntListToString({4, -5}) + "6"), (std::vector{4, -5}));
    EXPECT_THROW(ConvertStringToIntList("4x|"), std::invalid_argument);
}
