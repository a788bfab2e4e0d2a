#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

namespace {

/// Hears the events of its animator.
class ClipProbe : public Component {
public:
    std::string heard;
    bool shines = false;
    int number = 0;

    void Hear(const std::string& text) { heard += text + " "; }
    void Jump() { heard += "jump ", Owner().Get<Animator>()->Play("rest"); }

    static void Describe(TypeBuilder<ClipProbe>& type) {
        type.Name("Tests", "Tests.ClipProbe");
        type.Base<Component>();
        type.Field("shines", &ClipProbe::shines);
        type.Method("Hear", &ClipProbe::Hear);
        type.Method("Jump", &ClipProbe::Jump);
    }
};

struct Clips : testing::Test, Tracked {
    std::string folder = testing::TempDir() + "clips-" + std::to_string(getpid());
    std::vector<std::string> before = Files::ContentFolders(), lines;
    SceneObject& object = SceneObject::Create("Toaster");
    SceneObject& lever = SceneObject::Create("Lever", &object);
    ClipProbe& probe = object.Add<ClipProbe>();
    Animator* animator = nullptr;

    Clips() { Log::OnLine.Add(this, &Clips::Note); }
    ~Clips() override {
        DestroyNow(&object);
        Files::UseContentFolders(before);
        Files::DeleteFolder(folder);
    }
    void Note(const LogLine& line) { lines.push_back(line.text); }

    void Use(const std::string& text) {
        static int number = 0;
        const std::string name = "Clips" + std::to_string(++number);
        Files::CreateFolder(folder + "/machines");
        Files::Replace(folder + "/machines/" + name + ".json", text);
        Files::UseContentFolders({folder + std::string(static_cast<size_t>(number), '/')});
        object.SetActive(false);
        animator = &object.Add<Animator>();
        animator->controller = Assets::Load<Asset>(name);
        object.SetActive(true);
        FrameLoop::Step(1);
    }
    float Height() { return lever.Place().Position().y; }
};

}

template struct Registered<ClipProbe>;

TEST_F(Clips, ToasterGoesDownAndComesBack) {
    lever.Place().SetPosition({7, 5, 0});  // as a save has caught it
    Use(R"({"default": "rest", "states": {
        "rest": {"tracks": {"Lever:position.y": [[0, 0]]}},
        "toast": {"length": 2, "next": "rest",
            "tracks": {"Lever:position.y": [[0, 0], [0.2, -0.3, "OutSine"], [1, -0.3], [2, 0.7]], "ClipProbe.shines": [[0.1, true], [2, false]]},
            "events": [[2, "Hear", "done"], [0, "Hear", "start"]]}}})");
    EXPECT_NE(lines.back().find("does not say where ClipProbe.shines rests"), std::string::npos);
    EXPECT_EQ(lever.Place().Position(), Vec3(7, 0, 0));
    lever.Place().SetPosition({7, 1, 0});
    FrameLoop::Step(1);
    EXPECT_EQ(Height(), 1);  // the pose was written once

    for (int i = 0; i < 2; ++i) {
        probe.heard.clear();
        animator->Play("toast");
        EXPECT_EQ(animator->StateLength(), 2);
        EXPECT_EQ(animator->NormalizedTime(), 0);
        FrameLoop::Step(1);
        EXPECT_EQ(probe.heard, "start ");
        FrameLoop::Step(12);
        EXPECT_NEAR(Height(), -0.3f, 1e-6f);
        EXPECT_TRUE(probe.shines);
        FrameLoop::Step(78);
        EXPECT_NEAR(Height(), 0.2f, 1e-5f);
        FrameLoop::Step(29);
        EXPECT_EQ(animator->State(), "toast");
        FrameLoop::Step(1);
        EXPECT_EQ(animator->State(), "rest");
        EXPECT_EQ(probe.heard, "start done ");
        EXPECT_EQ(Height(), 0);
    }
}

TEST_F(Clips, DoorOpensOnceHoweverOftenItIsAsked) {
    Use(R"({"default": "Closed", "states": {"Closed": {"tracks": {"Lever:rotation.z": [[0, 0]]}},
        "Open": {"tracks": {"Lever:rotation.z": [[0, 0], [0.5, 90]]}, "events": [[0.5, "Hear", "open"]]}}})");
    int refusals = 0;
    for (int i = 0; i < 120; ++i) {
        animator->Play("Open");
        if (animator->NormalizedTime() < animator->StateLength()) ++refusals;
        FrameLoop::Step(1);
    }
    EXPECT_EQ(refusals, 15 + 1);  // the first one in the frame of the call
    EXPECT_EQ(lever.Place().Angles().z, 90);
    EXPECT_EQ(probe.heard, "open ");
    EXPECT_NEAR(animator->NormalizedTime(), 119 / 30.f, 1e-4f);
    animator->Play("Shut");
    EXPECT_EQ(animator->State(), "Open");
    EXPECT_EQ(lines.size(), 1u);
}

TEST_F(Clips, DoorThatIsShutInMidSwingGoesBackFromThere) {
    Use(R"({"default": "shut", "states": {"shut": {"tracks": {"Lever:rotation.z": [[0, 0]], "ClipProbe.shines": [[0, false]]}},
        "open": {"tracks": {"Lever:rotation.z": [[0, 0], [1, -60]], "ClipProbe.shines": [[0, true]]}},
        "close": {"tracks": {"Lever:rotation.z": [[0, -60], [1, 0]], "ClipProbe.shines": [[0, false], [1, true]]}}}})");
    auto turn = [&] { return lever.Place().Angles().z; };
    animator->Play("open");
    FrameLoop::Step(31);
    EXPECT_NEAR(turn(), 330, 1e-3f);
    animator->Play("close");
    FrameLoop::Step(1);
    EXPECT_NEAR(turn(), 330, 1e-3f);
    EXPECT_FALSE(probe.shines);
    FrameLoop::Step(30);
    EXPECT_NEAR(turn(), 345, 1e-3f);
    FrameLoop::Step(60);
    animator->Play("open");
    FrameLoop::Step(31);
    EXPECT_NEAR(turn(), 330, 1e-3f);
}

TEST_F(Clips, EventThatChangesTheStateIsTheLast) {
    Use(R"({"default": "rest", "states": {"rest": {}, "go": {"length": 1, "events": [[0.5, "Jump"], [0.5, "Hear", "no"]]}}})");
    animator->Play("go");
    FrameLoop::Step(40);
    EXPECT_EQ(probe.heard, "jump ");
    EXPECT_EQ(animator->State(), "rest");
    EXPECT_TRUE(lines.empty()) << lines[0];
}

TEST_F(Clips, LoopsTellEachPass) {
    Use(R"({"default": "swing", "states": {
        "swing": {"length": 0.5, "loop": true, "tracks": {"Lever:position": [[0, [0, 0]], [0.5, [3, 6]]]}, "events": [[0, "Hear", "tick"]]}}})");
    FrameLoop::Step(45);
    EXPECT_EQ(probe.heard, "tick tick ");
    EXPECT_NEAR(animator->NormalizedTime(), 1.5f, 1e-5f);
    EXPECT_NEAR(lever.Place().Position().x, 1.5f, 1e-4f);
    object.SetActive(false);
    animator->Play("swing");
    FrameLoop::Step(5);
    object.SetActive(true);
    FrameLoop::Step(1);
    EXPECT_EQ(lever.Place().Position().x, 0);
    EXPECT_EQ(probe.heard, "tick tick tick ");
}

TEST_F(Clips, FishRestsWhileNobodyIsNearAndIsThenWhereItWouldBe) {
    Camera& camera = SceneObject::Create("Eye").Add<Camera>();
    object.Place().SetPosition({100, 0, 0});
    Use(R"({"default": "swim", "states": {"swim": {"length": 4, "loop": true,
        "tracks": {"Lever:position.y": [[0, 0], [4, 4]]}, "events": [[3, "Hear", "bubble"]]}}})");
    FrameLoop::Step(60);
    EXPECT_NEAR(Height(), 1, 1e-5f);
    animator->cullingMode = 1;
    FrameLoop::Step(150);
    EXPECT_NEAR(Height(), 1, 1e-5f);
    EXPECT_EQ(probe.heard, "bubble ");
    camera.Place().SetPosition({90, 0, 0});
    FrameLoop::Step(1);
    EXPECT_NEAR(Height(), 211 / 60.f, 1e-4f);
    DestroyNow(&camera.Owner());
}

TEST_F(Clips, ParametersLeadFromStateToState) {
    Use(R"({"default": "hidden", "any": [["hop", "Hop"]], "states": {
        "hidden": {"to": [["shown", "IsVisible"]]}, "shown": {"to": [["hidden", "!IsVisible"]]},
        "hop": {"length": 0.1, "offset": "Offset", "next": "hidden"}}})");
    animator->SetBool("IsVisible", true);
    FrameLoop::Step(1);
    EXPECT_EQ(animator->State(), "shown");
    animator->SetBool("IsVisible", false);
    animator->SetFloat("Offset", 0.5f);
    animator->SetTrigger("Hop");
    FrameLoop::Step(1);
    EXPECT_EQ(animator->State(), "hop");
    EXPECT_EQ(animator->NormalizedTime(), 0.5f);
    FrameLoop::Step(3);
    EXPECT_EQ(animator->State(), "hidden");
    FrameLoop::Step(9);
    EXPECT_EQ(animator->State(), "hidden");  // the trigger is used up
}
