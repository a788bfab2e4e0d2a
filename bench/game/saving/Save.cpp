// A save of the fullest location, against packing the files that it makes with zlib, which scales with them and with
// the machine. The argument is the number of things that are added to each of its rooms. Both measure the same
// location, which takes long to fill. It lies in memory, and a flush always takes as long, so that the disk decides
// nothing; who flushes more, or one file after the other, is slower all the same.
#include <benchmark/benchmark.h>
#include <chrono>
#include <map>
#include <optional>
#include <thread>
#include <utility>
#include <zlib.h>
#include "bench/game/Location.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoom.h"

/// In place of the system's.
extern "C" int fsync(int) {
    std::this_thread::sleep_for(std::chrono::microseconds(250));
    return 0;
}

namespace {

struct FullestLocation {
    std::map<std::string, Bytes> files;  // what its save writes

    explicit FullestLocation(int64_t addedThings) {
        std::map<size_t, const char*> bySize;
        for (const char* scene : Location::Names) {
            Location::Play(scene);
            bySize[Save()] = scene;
        }
        Location::Play(bySize.rbegin()->second);
        for (const Ref<ZDRoom>& room : ZDRoom::rooms)
            for (int64_t i = 0; i < addedThings; ++i) Copy(*Assets::Load<SceneObject>("Carried"), room->SaveHierarchy);
        Save();
    }

    static const FullestLocation& With(int64_t addedThings) {
        static int64_t added = -1;
        static std::optional<FullestLocation> location;
        if (std::exchange(added, addedThings) != addedThings) location.emplace(addedThings);
        return *location;
    }

    size_t Size() const {
        size_t size = 0;
        for (const auto& [path, bytes] : files) size += bytes.size();
        return size;
    }

private:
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
    const FullestLocation& location = FullestLocation::With(state.range(0));
    if (!ZDSharing::Instance().HasOwnList()) state.SkipWithError("nothing is saved");
    for (auto _ : state) ZDSharing::Instance().Save();
    state.counters["files"] = static_cast<double>(location.files.size());
    state.counters["bytes"] = static_cast<double>(location.Size());
}

void PackItsFiles(benchmark::State& state) {
    const FullestLocation& location = FullestLocation::With(state.range(0));
    for (auto _ : state)
        for (const auto& [path, bytes] : location.files) {
            uLongf size = compressBound(bytes.size());
            std::vector<Bytef> packed(size);
            compress(packed.data(), &size, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
            benchmark::DoNotOptimize(packed);
        }
}

BENCHMARK(SaveALocation)->Arg(0)->Arg(100)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(PackItsFiles)->Arg(0)->Arg(100)->UseRealTime()->Unit(benchmark::kMillisecond);

}
