#include "engine/device/App.h"
#include <gtest/gtest.h>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"

namespace engine::tests {

static std::string told;

class Told : public Component {
    void OnPause(bool isPaused) override {
        told += isPaused ? "pause " : "resume ";
        if (Owner().name == "Broken") throw std::runtime_error("no disk");
    }
    void OnFocus(bool hasFocus) override { told += hasFocus ? "focus " : "blur "; }

    static void Describe(TypeBuilder<Told>& type) {
        type.Name("Tests", "App.Told");
        type.Base<Component>();
    }
    friend TypeAccess;
};

class App : public testing::Test {
protected:
    std::vector<SceneObject*> objects;

    void SetUp() override { told.clear(); }
    void TearDown() override {
        engine::App::Resume();
        for (SceneObject* object : objects) DestroyNow(object);
    }
    void Listener(const char* name) {
        objects.push_back(&SceneObject::Create(name));
        objects.back()->Add<Told>();
    }
};

TEST_F(App, TellsEachChangeOnceAndInOrder) {
    Listener("Whole");
    struct {
        bool isVisible, isFocused;
        const char* heard;
    } cases[] = {
        {true, true, ""},         {true, false, "blur "},        {false, false, "pause "},
        {false, true, ""},        {true, true, "resume focus "}, {false, false, "blur pause "},
        {true, false, "resume "}, {true, true, "focus "},
    };
    for (auto& change : cases) {
        engine::App::Show(change.isVisible, change.isFocused);
        EXPECT_EQ(std::exchange(told, ""), change.heard);
    }
}

TEST_F(App, OneFailingListenerDoesNotStopTheOthers) {
    static int errors;
    errors = 0;
    Log::OnLine.Add(+[](const LogLine& line) { errors += line.text.ends_with("no disk"); });
    Listener("Broken"), Listener("Whole");
    engine::App::Pause();
    EXPECT_EQ(told, "blur blur pause pause ");
    EXPECT_EQ(errors, 1);
    Log::OnLine.RemoveAllListeners();
}

TEST_F(App, NothingMovesWhilePausedAndFingersLift) {
    FrameLoop::Step(1);
    Fingers::Feed({3, FingerAction::Down, {10, 10}});
    FrameLoop::Step(1);
    ASSERT_TRUE(Fingers::Find(3));
    int64_t frame = Clock::Frame();
    engine::App::Pause();
    FrameLoop::Step(5);
    EXPECT_EQ(Clock::Frame(), frame);
    engine::App::Resume();
    FrameLoop::Step(1);
    ASSERT_TRUE(Fingers::Find(3));
    EXPECT_EQ(Fingers::Find(3)->phase, FingerPhase::Cancelled);
    FrameLoop::Step(1);
    EXPECT_FALSE(Fingers::Find(3));
}

TEST_F(App, TwoBackPressesTakeTwoFrames) {
    engine::App::PressBack(), engine::App::PressBack();
    for (bool isPressed : {true, true, false}) {
        FrameLoop::Step(1);
        EXPECT_EQ(engine::App::BackWentDown(), isPressed);
    }
}

}

template struct Registered<engine::tests::Told>;
