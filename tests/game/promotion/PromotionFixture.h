#pragma once
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/Task.h"
#include "engine/scene/tasks/Workers.h"
#include "game/core/Engine.h"

/// A device with an empty disk, and its log.
class PromotionFixture : public testing::Test, public Tracked {
protected:
    using Lines = std::vector<std::string>;

    const std::string root = testing::TempDir() + "promotion" + std::to_string(getpid());
    Lines infos;

    PromotionFixture() {
        Files::UseRoot(root, "game");
        App::isDriven = true;
        Log::OnLine.Add(this, &PromotionFixture::Note);
    }
    ~PromotionFixture() override {
        EXPECT_EQ(Problems(), Lines());
        Workers::Finish();
        std::filesystem::remove_all(root);
        Device& device = Device::Current();
        device.network = "local", device.platform = "Android", device.app = "com.example.game";
        device.packages.clear();
        device.hub.reset();
    }

    Lines Problems() { return std::exchange(problems, {}); }  // since the last time
    testing::AssertionResult OnlyProblemSays(const std::string& words) {
        const Lines lines = Problems();
        if (lines.size() == 1 && lines[0].find(words) != std::string::npos) return testing::AssertionSuccess();
        return testing::AssertionFailure()
               << "wanted one line with " << words << ", got " << testing::PrintToString(lines);
    }

    template <class F> static void StepUntil(F isOver) {
        for (int i = 0; i < 1000 && !isOver(); ++i) FrameLoop::Step(1);
    }
    template <class T> static T Wait(const Task<T>& task) {
        StepUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    static void Write(const std::string& path, std::string_view content) {
        Files::CreateFolder(path.substr(0, path.rfind('/')));
        Files::Replace(path, content);
    }

private:
    Lines problems;

    void Note(const LogLine& line) { (line.level == LogLine::Level::Info ? infos : problems).push_back(line.text); }
};
