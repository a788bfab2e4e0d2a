#include "engine/device/Device.h"
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/scene/frame/FrameLoop.h"

namespace engine::tests {

class Device : public testing::Test {
protected:
    std::string file = testing::TempDir() + "device-" + std::to_string(getpid()) + ".json";

    void SetUp() override { App::isDriven = true; }
    void TearDown() override {
        Files::DeleteFile(file);
        engine::Device::Current().date = "";
        App::isDriven = false;
    }
    void Start(std::string_view text) {
        Files::Replace(file, text);
        engine::Device::Start(file);
    }
};

TEST_F(Device, TakesWhatTheFileSaysAndKeepsTheRest) {
    Start(
        R"({"network": "carrier", "screen": [800, 600], "date": "2030-05-01 12:00", "hub": {"folder": "Hub", "behaviour": "dies"}})");
    engine::Device& device = engine::Device::Current();
    EXPECT_EQ(device.network, "carrier");
    EXPECT_EQ(device.screen, Vec2(800, 600));
    EXPECT_EQ(device.safeArea, Rect(0, 0, 800, 600));
    EXPECT_EQ(device.model, "Tablet");
    EXPECT_EQ(device.hub->behaviour, "dies");
    Date start = Date::Now();
    EXPECT_EQ(start.Text("yyyy-MM-dd"), "2030-05-01");
    FrameLoop::Step(120);
    EXPECT_EQ((Date::Now() - start) / Date::Second, 2);
}

TEST_F(Device, IsTheSameOnASmallerDisplay) {
    Start(R"({"screen": [2000, 1000], "dpi": 200, "safeArea": [100, 0, 1800, 1000], "cutouts": [[0, 400, 100, 200]]})");
    engine::Device& device = engine::Device::Current();
    device.ShowOn({1000, 500});
    EXPECT_EQ(device.screen, Vec2(1000, 500));
    EXPECT_EQ(device.dpi, 100);
    EXPECT_EQ(device.safeArea, Rect(50, 0, 900, 500));
    EXPECT_EQ(device.cutouts.at(0), Rect(0, 200, 50, 100));
    Start(R"({"screen": [1920, 1080], "dpi": 240, "safeArea": [0, 0, 1920, 1080], "cutouts": []})");
}

TEST_F(Device, NamesWhatIsWrongInTheFileAndTakesTheRest) {
    static std::vector<std::string> lines;
    Log::OnLine.Add(+[](const LogLine& line) { lines.push_back(line.text); });
    struct {
        const char *text, *named;
    } cases[] = {
        {R"({"netwrok": "none", "model": "Phone"})", "netwrok"},
        {R"({"apiLevel": "thirty", "model": "Phone"})", "apiLevel"},
        {R"({"date": "tomorrow", "model": "Phone"})", "tomorrow"},
        {R"({"apiLevel": )", "line 1"},
        {"[]", "map"},
        {"", "line 1"},
    };
    for (auto& wrong : cases) {
        engine::Device::Current().model = "Tablet", lines.clear();
        Start(wrong.text);
        ASSERT_EQ(lines.size(), 1u) << wrong.text;
        EXPECT_NE(lines[0].find(wrong.named), std::string::npos) << lines[0];
        EXPECT_EQ(engine::Device::Current().model,
                  std::string_view(wrong.text).find("Phone") == std::string_view::npos ? "Tablet" : "Phone");
    }
    lines.clear();
    engine::Device::Start(file + ".none");
    EXPECT_EQ(lines.size(), 1u);
    Log::OnLine.RemoveAllListeners();
}

}
