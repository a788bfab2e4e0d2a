// A save of the fullest location, against plainly writing and flushing the files that it makes. The argument is the
// number of things that are added to each of its rooms.
#include <benchmark/benchmark.h>
#include <filesystem>
#include <map>
#include <unistd.h>
#include "engine/device/Device.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/device/Window.h"
#include "engine/scene/Assets.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Steps.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/SaveFolderNameBehaviour.h"
#include "game/saving/ZDSharing.h"

namespace {

/// The fullest location plays, on a new device, and has been saved once.
class FullestLocation {
public:
    std::map<std::string, Bytes> files;  // what that save wrote

    explicit FullestLocation(int64_t addedThings) {
        static bool isOpen = (Device::Start({}), Window::Open(320, 180, true), true);
        (void)isOpen;
        Files::UseRoot(root, "game");
        std::map<size_t, const char*> bySize;
        for (const char* scene : {"Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy"}) {
            Play(scene);
            bySize[Save()] = scene;
        }
        Play(bySize.rbegin()->second);
        for (const Ref<ZDRoom>& room : ZDRoom::rooms)
            for (int64_t i = 0; i < addedThings; ++i) Copy(*Assets::Load<SceneObject>("Carried"), room->SaveHierarchy);
        Save();
    }

    ~FullestLocation() {
        Steps::DestroyEverything();
        Files::DeleteFolder(root);
    }

    size_t Size() const {
        size_t size = 0;
        for (const auto& [path, bytes] : files) size += bytes.size();
        return size;
    }

private:
    std::string root = std::filesystem::temp_directory_path() / ("save-a-location-" + std::to_string(getpid()));

    static void Play(const char* scene) {
        Ref<SceneLoad> load = Scenes::Load(scene);
        while (load && !load->IsDone()) FrameLoop::Step(1);
        FrameLoop::Step(10);
    }

    size_t Save() {
        ZDSharing::Instance().Save();
        files.clear();
        const std::string shared = ZDSharing::Instance().ShareFolderDirectory();
        const std::string& game = SaveFolderNameBehaviour::SaveFolderName;
        for (const std::string& file : Files::ListFiles(shared, true))
            if (file.starts_with(shared + "/" + game + "/") || file == shared + "/Save.json" ||
                file.starts_with(shared + "/SharedObjects/" + game + "."))
                files[file] = Files::ReadAll(file);
        return Size();
    }
};

void SaveALocation(benchmark::State& state) {
    FullestLocation location(state.range(0));
    if (!ZDSharing::Instance().HasOwnList()) state.SkipWithError("nothing is saved");
    for (auto _ : state) ZDSharing::Instance().Save();
    state.counters["files"] = static_cast<double>(location.files.size());
    state.counters["bytes"] = static_cast<double>(location.Size());
}

void WriteItsFiles(benchmark::State& state) {
    FullestLocation location(state.range(0));
    for (auto _ : state)
        for (const auto& [path, bytes] : location.files) {
            FileStream file(path, FileMode::Create);
            file.Write(bytes);
            file.Flush();
            file.Close();
        }
}

BENCHMARK(SaveALocation)->Arg(0)->Arg(100)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(WriteItsFiles)->Arg(0)->Arg(100)->UseRealTime()->Unit(benchmark::kMillisecond);

}
