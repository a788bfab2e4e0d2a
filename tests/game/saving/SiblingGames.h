#pragma once
#include <algorithm>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/saving/ZDSaveManager.h"
#include "game/serialization/assets/ResourcesContainer.h"
#include "game/serialization/files/AppFileInterface.h"
#include "tests/game/saving/FailingFiles.h"

/// The games North, South and FarNorth of the stage "saving" on one new device. North plays.
class SiblingGames : public testing::Test, public Tracked {
protected:
    std::string home = testing::TempDir() + "SiblingGames" + std::to_string(getpid()), folder = home + "/shared/v4/";
    std::shared_ptr<FailingFiles> files;
    ZDSharing& sharing = ZDSharing::Instance();

    static void SetUpTestSuite() {
        static bool isOpen = false;
        if (std::exchange(isOpen, true)) return;
        Stages::Use("saving");
        App::isDriven = true;
        App::isWatched = false;
        Window::Open(320, 180, true);
        // All that travels in the shipped game is 50 MB, and each reset makes it again. A few of each kind show as
        // much.
        int travelling = 0;
        for (ContainerEntry& entry : Assets::Load<ResourcesContainer>("ResourcesContainer")->Entries)
            if (entry.Travels) entry.Travels = travelling++ % 250 == 0;
    }

    void SetUp() override {
        Files::UseRoot(home, "game");
        Log::OnLine.Add(this, &SiblingGames::Hear);
        AppFileInterface::SetFileInterface(files = std::make_shared<FailingFiles>(Files::AppFiles()));
        Start("North");
        AppFileInterface::SetFileInterface(files);  // the very first scene installs its own
    }

    void TearDown() override {
        EXPECT_EQ(Problems(), "");
        EndProcess();
        Files::DeleteFolder(home);
    }

    /// As after a kill: nothing is saved first.
    static void Start(const char* game, int frames = 10) {
        Ref<SceneLoad> load = Scenes::Load(game);
        while (load && !load->IsDone()) FrameLoop::Step(1);
        FrameLoop::Step(frames);
    }
    void TravelTo(const char* game) {
        sharing.Save();
        Start(game);
    }
    static void Pause() { App::Pause(); }
    static void Resume() {
        App::Resume();
        FrameLoop::Step(5);
        FrameLoop::Settle(600);  // the scene may be built anew
        FrameLoop::Step(10);
    }
    /// The scene goes, and with it what a new process would not know.
    static void EndProcess() {
        Steps::DestroyEverything();
        FrameLoop::Settle(600);
        ZDSaveManager::Instance()->versioning = {};
        ZDSaveManager::Instance()->commonData = {};
    }
    void BringBack() const {  // what the last reset has removed
        const std::string aside = home + "/shared/v4-before-reset/";
        for (const std::string& file : Files::ListFiles(aside, true))
            Files::Replace(folder + file.substr(aside.size()), Files::ReadAll(file));
    }

    static int Resets() { return ZDSaveManager::Instance()->commonData.lastReset; }

    static std::vector<Ref<Transform>> All(const std::string& name) {
        std::vector<Ref<Transform>> all;
        Scenes::All(all, Where::ActiveScene, Inactive::Include);
        std::erase_if(all, [&](const Ref<Transform>& place) { return place->Owner().name != name; });
        return all;
    }
    static size_t Count(const std::string& name) { return All(name).size(); }
    static SceneObject& The(const std::string& name) {
        if (Count(name) != 1) throw std::runtime_error("There are " + std::to_string(Count(name)) + " of " + name);
        return All(name).front()->Owner();
    }
    static ZDDraggableObject& Thing(const std::string& name) { return *The(name).Get<ZDDraggableObject>(); }
    static float X(const std::string& name) { return The(name).Place().WorldPosition().x; }
    static bool IsIn(const std::string& name, const std::string& holder) {
        for (Transform* place = The(name).Place().Parent(); place; place = place->Parent())
            if (place->Owner().name == holder) return true;
        return false;
    }

    /// Hall reaches from x 48 to 84, Yard from 96 to 114.
    static void Put(const std::string& name, float x) {
        ZDDraggableObject& thing = Thing(name);
        if (thing.HaveASocketParent()) thing.CurrentSocketParent()->Remove(&thing);
        thing.SetWorldPosition({x, 1.5f});
        thing.BeginDrop();
        FrameLoop::Step(30);
    }

    /// The warnings and errors since the last call, a line each.
    std::string Problems() { return std::exchange(problems, ""); }
    void ExpectOneProblem(const std::string& words) {
        std::string all = Problems();
        EXPECT_TRUE(std::ranges::count(all, '\n') == 1 && all.find(words) != all.npos) << words << " in:\n" << all;
    }

private:
    std::string problems;

    void Hear(const LogLine& line) {
        if (line.level != LogLine::Level::Info) problems += line.text + "\n";
    }
};
