#include <gtest/gtest.h>
#include <stdexcept>
#include <unistd.h>
#include "engine/animation/TweenAnimation.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "engine/ui/Picture.h"
#include "game/runtime/boot/ActivateSceneBootStep.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/boot/CloudAnimationBootStep.h"
#include "game/runtime/boot/FadeImageBootStep.h"
#include "game/runtime/boot/LoadGame.h"
#include "game/runtime/boot/LoadSceneBootStep.h"
#include "game/runtime/boot/SplashAnimation.h"
#include "tests/engine/render/Stage.h"

namespace {

std::string ran;

class TestStep : public BootStepBase {
public:
    int order = 0, frames = 0;
    bool fails = false;
    Ref<TestStep> removes;

    int Order() const override { return order; }
    Task<> RunAsync(Ref<BootRunner>) override {
        ran += std::to_string(order) + " ";
        for (int i = 0; i < frames; ++i) co_await NextFrame();
        if (removes) DestroyNow(removes);
        if (fails) throw std::runtime_error("no way");
        if (frames) ran += "end " + std::to_string(order) + " ";
    }

    static void Describe(TypeBuilder<TestStep>& type) {
        type.Name("Tests", "Boot.TestStep");
        type.Base<BootStepBase>();
    }
};

/// Three scenes to go to. The first one is where the tests' objects stand.
class Boot : public engine::tests::Stage {
protected:
    std::string folder = testing::TempDir() + "boot-" + std::to_string(getpid());
    std::vector<std::string> before = Files::ContentFolders();

    Boot() {
        Files::CreateFolder(folder + "/scenes");
        Files::Replace(folder + "/scenes.json", R"(["scenes/Here.json", "scenes/Castle.json", "scenes/Village.json"])");
        for (const char* name : {"Here", "Castle", "Village"})
            Files::Replace(folder + "/scenes/" + name + ".json", R"([{"name": "Something"}])");
        Files::UseContentFolders({folder});
        ran.clear();
    }
    ~Boot() override {
        Steps::DestroyEverything();
        Files::UseContentFolders(before);
        Files::DeleteFolder(folder);
    }
    TestStep& Step(int order, int frames = 0) {
        auto& step = SceneObject::Create("Step").Add<TestStep>();
        step.order = order;
        step.frames = frames;
        return step;
    }
    static void Set(Object& object, const char* field, const Value& value) {
        TypeOf(object).Field(field)->Set(object, value);
    }
};

}

template struct Registered<TestStep>;

TEST_F(Boot, StepsFollowEachOtherUntilOneFails) {
    Step(30).fails = true;
    Step(40);
    TestStep& removed = Step(20);
    Step(10, 3).removes = &removed;
    Step(-5);
    SceneObject::Create("Runner").Add<BootRunner>();
    FrameLoop::Step(2);
    EXPECT_EQ(ran, "-5 10 ");
    FrameLoop::Step(10);
    EXPECT_EQ(ran, "-5 10 end 10 30 ");
}

TEST_F(Boot, GatesHoldTheGameBackOnlyUntilItIsLoaded) {
    SceneObject& object = SceneObject::Create("Steps");
    object.SetActive(false);
    auto& load = object.Add<LoadSceneBootStep>();
    auto& activate = object.Add<ActivateSceneBootStep>();
    Set(activate, "_loadSceneBootStep", &load);
    object.SetActive(true);
    activate.CanLoad.Add(+[] { return false; });

    Task<> loading = load.RunAsync(nullptr);
    EXPECT_TRUE(loading.IsDone());
    FrameLoop::Settle(100);
    FrameLoop::Step(5);
    EXPECT_EQ(load.SceneLoad()->Progress(), 0.9f);
    EXPECT_NE(Scenes::Active().Name(), "Castle");
    Task<> activation = activate.RunAsync(nullptr);
    EXPECT_TRUE(activation.IsDone());
    FrameLoop::Step(2);
    EXPECT_EQ(Scenes::Active().Name(), "Castle");
}

TEST_F(Boot, LeadsToTheSceneThatWasAskedFor) {
    for (auto [asked, arrives] :
         {std::pair{"", "Castle"}, {"Village", "Village"}, {"village", "Castle"}, {"Nowhere", "Castle"}}) {
        LoadGame::OverrideScene = asked;
        SceneObject::Create("LoadGame").Add<LoadGame>();
        FrameLoop::Step(1);
        FrameLoop::Settle(100);
        FrameLoop::Step(5);
        EXPECT_EQ(Scenes::Active().Name(), arrives) << asked;
    }
    LoadGame::OverrideScene.clear();
}

TEST_F(Boot, SplashIsGoneWhenItSaysSo) {
    struct Listener : Tracked {
        Ref<SceneObject> splash;
        int finished = 0;
        void Finish() { finished += splash ? 100 : 1; }
    } listener;
    SceneObject& object = SceneObject::Create("Splash");
    SceneObject& cloud = SceneObject::Create("Cloud", &object);
    auto& tweens = cloud.Add<TweenAnimation>();
    tweens.entries.resize(3);
    for (int i = 0; i < 3; ++i)
        tweens.entries[static_cast<size_t>(i)] = {
            &SceneObject::Create("Drop", &cloud), {.time = 0.1f * static_cast<float>(i + 1)}, {}};
    tweens.entries[0].tween.loop = TweenLoop::Loop;
    auto& splash = object.Add<SplashAnimation>();
    Set(splash, "_completedAnimation", &tweens);
    splash.FinishedAnimation.Add(&listener, &Listener::Finish);
    listener.splash = &object;

    splash.Play();
    splash.Play();
    EXPECT_TRUE(splash.IsPlaying());
    FrameLoop::Step(17);
    EXPECT_TRUE(listener.splash);
    FrameLoop::Step(3);
    EXPECT_EQ(listener.finished, 1);
}

// Whatever still waits goes on once more after everything was destroyed.
TEST_F(Boot, CanBeQuitInAnyFrame) {
    struct Listener : Tracked {
        std::string heard;
        void Hear(const LogLine& line) {
            if (line.level != LogLine::Level::Info) heard += line.text + "; ";
        }
    } listener;
    Log::OnLine.Add(&listener, &Listener::Hear);
    for (int frames = 1; frames < 12; ++frames) {
        SceneObject& steps = SceneObject::Create("Steps");
        steps.SetActive(false);
        auto& load = steps.Add<LoadSceneBootStep>();
        auto& clouds = steps.Add<CloudAnimationBootStep>();
        auto& fade = steps.Add<FadeImageBootStep>();
        Set(load, "_order", 1);
        Set(clouds, "_order", 2);
        Set(clouds, "_loadSceneBootStep", &load);
        Set(clouds, "_splashAnimation", &SceneObject::Create("Splash").Add<SplashAnimation>());
        Set(fade, "DelayMilliseconds", 50);
        Set(fade, "FadeDuration", 0.05f);
        Set(fade, "Image", &SceneObject::Create("Sign").Add<Picture>());
        steps.Add<BootRunner>();
        steps.SetActive(true);
        FrameLoop::Step(frames);
        Steps::DestroyEverything();
        FrameLoop::FinishWork();
        EXPECT_EQ(listener.heard, "") << "after frame " << frames;
        listener.heard.clear();
    }
}
