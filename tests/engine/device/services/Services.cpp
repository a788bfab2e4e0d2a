#include "engine/device/services/Services.h"
#include <gtest/gtest.h>
#include <mutex>
#include <unistd.h>
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/services/IAssetDelivery.h"
#include "engine/device/services/IFileServiceHost.h"
#include "engine/device/services/IPackages.h"
#include "engine/device/services/IReviewWindow.h"
#include "engine/scene/frame/FrameLoop.h"

namespace engine::tests {

/// Each answers as the device's values say at that moment.
class Services : public testing::Test {
protected:
    std::string root = testing::TempDir() + "services-" + std::to_string(getpid());
    Device& device = Device::Current();

    void SetUp() override { Files::UseRoot(root, "test"); }
    void TearDown() override {
        device.packages.clear(), device.hub.reset();
        device.review = device.delivery = "done";
        Files::DeleteFolder(root);
    }
};

TEST_F(Services, LaunchOnlyWhatIsInstalled) {
    IPackages& packages = engine::Services::Packages();
    EXPECT_THROW(packages.Launch("com.example.village"), std::runtime_error);
    device.packages = {"com.example.village"};
    EXPECT_TRUE(packages.IsInstalled("com.example.village"));
    EXPECT_FALSE(packages.IsInstalled("com.example"));
    EXPECT_NO_THROW(packages.Launch("com.example.village"));
}

TEST_F(Services, StoreAnswersLateNeverOrNotAtAll) {
    struct {
        const char* behaviour;
        bool isDone, isFaulted;
        const char* info;
    } reviews[] = {{"done", true, false, "review"},
                   {"noInfo", true, false, ""},
                   {"failed", true, true, ""},
                   {"never", false, false, ""}};
    for (auto& wanted : reviews) {
        device.review = wanted.behaviour;
        Task<std::string> info = engine::Services::ReviewWindow().Request();
        FrameLoop::Step(2);
        EXPECT_EQ(info.IsDone(), wanted.isDone) << wanted.behaviour;
        EXPECT_EQ(info.IsFaulted(), wanted.isFaulted) << wanted.behaviour;
        if (wanted.isDone && !wanted.isFaulted) {
            EXPECT_EQ(info.Result(), wanted.info);
        }
    }
    Files::CreateFolder(root);
    Files::Replace(Files::Join(root, "pack"), "content");
    std::vector<Files::Path> before = Files::ContentFolders();
    Files::UseContentFolders({root});
    device.delivery = "done";
    EXPECT_EQ(engine::Services::AssetDelivery().Request("pack").Result(), root + "/pack");
    device.delivery = "failed";
    EXPECT_EQ(engine::Services::AssetDelivery().Request("pack").Result(), "");
    device.delivery = "never";
    EXPECT_FALSE(engine::Services::AssetDelivery().Request("pack").IsDone());
    Files::UseContentFolders(before);
}

struct HubEar : IConnectionCallbacks {
    std::mutex lock;
    std::string heard;
    std::shared_ptr<IFileService> service;

    void Note(const char* what) {
        std::lock_guard guard(lock);
        heard += what;
    }
    void Connected(std::shared_ptr<IFileService> given) override { service = std::move(given), Note("connected "); }
    void NullBinding() override { Note("refused "); }
    void Disconnected() override { Note("disconnected "); }
    void Died() override { Note("died "); }
};

TEST_F(Services, HubConnectsRefusesKeepsSilentOrDies) {
    IFileServiceHost& host = engine::Services::FileServiceHost();
    HubEar ear;
    EXPECT_FALSE(host.Bind("hub", ear)) << "no hub on this device";
    device.packages = {"hub"};
    struct {
        const char *behaviour, *heard;
    } cases[] = {{"connects", "connected "}, {"refuses", "refused "}, {"silent", ""}, {"dies", "connected died "}};
    for (auto& wanted : cases) {
        device.hub = DeviceHub{"Hub", wanted.behaviour};
        ASSERT_TRUE(host.Bind("hub", ear));
        FrameLoop::Step(70);
        EXPECT_EQ(std::exchange(ear.heard, ""), wanted.heard);
        host.Unbind(ear);
    }
    device.hub = DeviceHub{"Hub", "connects"};  // the one that died refuses from then on
    ASSERT_TRUE(host.Bind("hub", ear));
    host.Unbind(ear);
    FrameLoop::Step(70);
    EXPECT_TRUE(ear.heard.empty() || ear.heard == "connected ") << "told after it let go: " << ear.heard;

    IFileService& files = *ear.service;
    files.CreateDirectory("/one/two");
    files.CreateFile("/one/two/a.txt").Write(Bytes(3));
    files.CreateFile("/one/b.bin").Write(Bytes(3));
    EXPECT_EQ(files.ListFiles("/", ".txt", true), std::vector<std::string>{"/one/two/a.txt"});
    EXPECT_EQ(files.ListDirectories("/", "two", true), std::vector<std::string>{"/one/two"});
    EXPECT_THROW(files.OpenFile("/../outside"), FileError);
    files.Delete("/one");
    EXPECT_FALSE(files.Exists("/one/b.bin"));
}

}
