#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scenes.h"
#include "game/services/analytics/AnalyticEventPipe.h"
#include "game/services/analytics/AnalyticsEventsManager.h"
#include "tests/game/Playroom.h"

class AnalyticsRelay : public Playroom, public Tracked {
public:
    std::string sent;  // what the service's stand-in took

    void Note(const LogLine& line) {
        constexpr std::string_view mark = "Analytics: ";
        if (line.text.starts_with(mark)) sent += line.text.substr(mark.size()) + ";";
    }
};

TEST_F(AnalyticsRelay, EventsWaitForTheServiceAndReachItOnceOrNever) {
    struct Case {
        const char *model, *analytics, *sent;
    };
    const Case cases[] = {
        {"HuaWei P", "done", ""},
        {"Tablet", "missing", ""},
        {"Tablet", "failed", ""},
        {"Tablet", "done", "first_session;hello;earned what=hearts amount=3;"},
        {"Tablet", "done", "hello;earned what=hearts amount=3;"},
    };
    Log::OnLine.Add(this, &AnalyticsRelay::Note);
    Settings::Delete("FirstSessionFetched");
    Ref<AnalyticEventPipe> pipe = Assets::Load<AnalyticEventPipe>("AnalyticsPipe");
    for (const Case& test : cases) {
        Device::Current().model = test.model, Device::Current().analytics = test.analytics;
        sent.clear();
        for (int scene = 0; scene < 2; ++scene) Copy(*Assets::Load<SceneObject>("Analytics"), root);
        pipe->InvokeSimpleEvent("hello");
        pipe->InvokeCustomEvent("valueless", {{}});
        pipe->InvokeCustomEvent("earned", {{"what", "hearts"}, {"amount", int64_t{3}}});
        Step(5);
        EXPECT_EQ(sent, test.sent) << test.model << " " << test.analytics;
        std::vector<Ref<AnalyticsEventsManager>> managers;
        Scenes::All(managers);
        for (const auto& manager : managers) DestroyNow(&manager->Owner());
    }
}
