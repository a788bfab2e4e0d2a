#include "engine/scene/Scenes.h"
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/StartUp.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/Task.h"

namespace engine::tests {

static std::string told;

/// There is one in each scene, which forgets itself at its end.
class Manager : public Component {
public:
    static inline Ref<Manager> instance;

protected:
    void Wake() override { instance = this, told += "wake:" + Owner().name + " "; }
    void Start() override { told += "start:" + Owner().name + " "; }
    void OnDestroyed() override { instance = nullptr, told += "end:" + Owner().name + " "; }

private:
    static void Describe(TypeBuilder<Manager>& type) {
        type.Name("Tests", "Scenes.Manager");
        type.Base<Component>();
    }
    friend TypeAccess;
};

static bool registered = StartUp::AfterFirstScene(0, [] { told += "after "; }) &&
                         StartUp::BeforeFirstScene(1, [] { told += "before:1 "; }) &&
                         StartUp::BeforeFirstScene(2, [] { told += "before:2 "; });

class Scenes : public testing::Test {
protected:
    std::string folder = testing::TempDir() + "scenes-" + std::to_string(getpid());
    std::vector<std::string> before = Files::ContentFolders();

    void SetUp() override {
        Files::CreateFolder(folder + "/scenes");
        Write("scenes", R"(["scenes/One.json", "scenes/Two.json", "scenes/Broken.json"])");
        for (std::string name : {"One", "Two"})
            Write("scenes/" + name, R"([{"name": "manager)" + name +
                                        R"(", "components": [{"type": "Scenes.Manager"}]}, {"name": "toy"}])");
        Write("scenes/Broken", "[{");
        Files::UseContentFolders({folder});
        told.clear();
    }
    void TearDown() override {
        Steps::DestroyEverything();
        Files::UseContentFolders(before);
        Files::DeleteFolder(folder);
    }
    void Write(const std::string& file, const std::string& text) {
        Files::Replace(folder + "/" + file + ".json", text);
    }

    static std::string Told() { return std::exchange(told, ""); }
    static std::string Loaded() {
        std::string names = engine::Scenes::Active().Name() + ":";
        for (Scene* scene : engine::Scenes::Loaded()) names += " " + scene->Name();
        return names;
    }
};

TEST_F(Scenes, SwitchAtTheEndOfAFrame) {
    Ref<SceneLoad> load = engine::Scenes::Load("One");
    load->hold = true;
    EXPECT_EQ(load->Progress(), 0);
    SceneObject& old = SceneObject::Create("old");
    SceneObject& lasting = SceneObject::Create("lasting");
    engine::Scenes::Preserve(lasting);
    FrameLoop::Step(3);
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_TRUE(old.IsAlive() && !load->IsDone());

    load->hold = false;
    FrameLoop::Step(1);
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(Loaded(), "One: One");
    EXPECT_TRUE(lasting.IsAlive());
    EXPECT_EQ(engine::Scenes::Active().Roots().size(), 2u);
    std::string first = Told();
    if (first != "wake:managerOne ") {
        EXPECT_EQ(first, "before:2 before:1 wake:managerOne after ");
    }  // once for each process
    FrameLoop::Step(1);
    EXPECT_EQ(Told(), "start:managerOne ");

    engine::Scenes::Load(1);
    FrameLoop::Settle(10);
    EXPECT_EQ(Told(), "end:managerOne wake:managerTwo ");
    EXPECT_EQ(Manager::instance->Owner().name, "managerTwo");
}

TEST_F(Scenes, CanStandBesideEachOther) {
    Ref<SceneLoad> held = engine::Scenes::Load("One");
    engine::Scenes::Load("Two", engine::Scenes::Mode::Additive);
    held->hold = true;
    FrameLoop::Step(3);
    EXPECT_EQ(Told(), "");  // in the order asked
    held->hold = false;
    FrameLoop::Step(1);
    EXPECT_EQ(Loaded(), "One: One Two");

    Task<> gone = engine::Scenes::Unload("One");
    EXPECT_EQ(Loaded(), "One: One Two");
    FrameLoop::Step(2);
    EXPECT_TRUE(gone.IsDone());
    EXPECT_EQ(Loaded(), "Two: Two");
    Task<> all = engine::Scenes::Unload("Two");
    FrameLoop::Step(2);
    EXPECT_TRUE(engine::Scenes::Active().Roots().empty());
}

TEST_F(Scenes, MissingAndBrokenOnesChangeNothing) {
    EXPECT_FALSE(engine::Scenes::Load("one"));
    EXPECT_FALSE(engine::Scenes::Load(7));
    SceneObject& old = SceneObject::Create("old");
    Ref<SceneLoad> broken = engine::Scenes::Load("Broken");
    FrameLoop::Settle(10);
    EXPECT_FALSE(broken);
    EXPECT_TRUE(old.IsAlive());
}

}

template struct Registered<engine::tests::Manager>;
