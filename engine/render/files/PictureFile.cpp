#include "engine/render/files/PictureFile.h"
#include <atomic>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <utility>
#include "engine/device/Files.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

namespace {

struct Unpacking {
    std::string path, mistake;
    Png::Pixels pixels;
    std::once_flag once;
    std::atomic<bool> isDone = false;

    explicit Unpacking(std::string path) : path(std::move(path)) {}

    void Finish() {
        std::call_once(once, [this] {
            try {
                pixels = Png::Read(Files::ReadAll(path));
            } catch (const std::exception& error) {
                mistake = error.what();
            }
            isDone = true;
        });
    }
};

/// Shared by all threads.
struct UnpackingQueue {
    std::mutex lock;
    std::map<std::string, std::shared_ptr<Unpacking>> ahead;
    std::deque<std::weak_ptr<Unpacking>> waiting;  // what is forgotten before its turn costs nothing
    int workers = 0;
    std::atomic<int> takenLate = 0;

    static UnpackingQueue& Get() {
        static auto& queue = *new UnpackingQueue;  // a worker may be at it while the program ends
        return queue;
    }

    std::shared_ptr<Unpacking> Next() {
        std::lock_guard guard(lock);
        std::shared_ptr<Unpacking> next;
        for (; !next && !waiting.empty(); waiting.pop_front()) next = waiting.front().lock();
        if (!next) --workers;
        return next;
    }

    std::shared_ptr<Unpacking> Remove(const std::string& path) {
        std::lock_guard guard(lock);
        auto entry = ahead.extract(path);
        return entry ? std::move(entry.mapped()) : nullptr;
    }
};

}

void PictureFile::ReadAhead(const std::string& path) {
    UnpackingQueue& queue = UnpackingQueue::Get();
    std::lock_guard guard(queue.lock);
    auto [entry, isNew] = queue.ahead.try_emplace(path);
    if (!isNew) return;
    queue.waiting.push_back(entry->second = std::make_shared<Unpacking>(path));
    if (queue.workers == Workers::Most() - 1) return;  // one is left for sounds and saves
    ++queue.workers;
    Workers::Run([&queue] {
        while (auto file = queue.Next()) file->Finish();
    });
}

void PictureFile::Forget(const std::string& path) { UnpackingQueue::Get().Remove(path); }

bool PictureFile::IsAhead(const std::string& path) {
    UnpackingQueue& queue = UnpackingQueue::Get();
    std::lock_guard guard(queue.lock);
    return queue.ahead.contains(path);
}

Png::Pixels PictureFile::Take(const std::string& path) {
    std::shared_ptr<Unpacking> file = UnpackingQueue::Get().Remove(path);
    if (!file) file = std::make_shared<Unpacking>(path);
    if (!file->isDone) ++UnpackingQueue::Get().takenLate;
    file->Finish();
    if (!file->mistake.empty()) throw std::runtime_error(file->mistake);
    return std::move(file->pixels);
}

int PictureFile::TakenLate() { return UnpackingQueue::Get().takenLate; }

}
