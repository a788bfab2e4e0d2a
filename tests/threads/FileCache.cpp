#include <cstdio>
#include <filesystem>
#include <unistd.h>
#include "engine/core/Clock.h"
#include "engine/core/Type.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/frame/Due.h"
#include "engine/scene/tasks/Workers.h"
#include "game/promotion/client/FileCacheService.h"

/// The real one reads a file of the content, and with it half the engine. This phone has room.
engine::Device& engine::Device::Current() {
    static Device device;
    return device;
}

// The content cache under the thread sanitizer. The frames here never wait for the workers, so that reading the index,
// finishing files and saving overlap with each other and with the main thread's changes.

namespace {
constexpr int Keys = 6, Rounds = 40;

Task<> WriteText(std::shared_ptr<FileStream> stream, std::string text) {
    stream->Write(std::as_bytes(std::span(text)));
    co_await NextFrame();
}

Task<> Churn(std::shared_ptr<FileCacheService> cache, std::string key) {
    for (int round = 1; round <= Rounds; ++round) {
        std::shared_ptr<FileCacheService::Handle> handle = co_await cache->GetHandleAsync(key, CancelToken());
        if (round % 7 == 0) cache->RemoveFile(*handle);
        const std::string version = std::to_string(round);
        FileCacheService::Writer write = std::bind(WriteText, std::placeholders::_1, key + version);
        co_await cache->AddFileAsync(handle, write, version);
        cache->SaveChanges();
    }
}

template <class T> T Finish(const Task<T>& task) {
    while (!task.IsDone()) {
        Clock::Advance();
        Due::Tasks();
    }
    return task.Result();
}
}

int main() {
    Types::Complete();
    const std::string folder = "/dev/shm/cache" + std::to_string(getpid());
    int lost = 0;
    for (int run = 0; run < 20; ++run) {
        auto cache = std::make_shared<FileCacheService>(folder);
        std::vector<Task<>> work{cache->DeleteAllCachedFiles()};
        for (int i = 0; i < 2 * Keys; ++i) work.push_back(Churn(cache, std::to_string(i % Keys)));
        for (const Task<>& task : work) Finish(task);
        Workers::Finish();

        // Whichever save ended last, the disk has to hold the newest state.
        auto next = std::make_shared<FileCacheService>(folder);
        for (int i = 0; i < Keys; ++i) {
            auto file = next->GetFileInfo(*Finish(next->GetHandleAsync(std::to_string(i), {})));
            lost += file.path.empty() || Files::ReadText(file.path) != std::to_string(i) + std::to_string(Rounds);
        }
    }
    Workers::Finish();
    std::filesystem::remove_all(folder);
    std::printf("%d files lost\n", lost);
    return lost != 0;
}
