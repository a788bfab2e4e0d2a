#include "engine/render/PictureFile.h"
#include <deque>
#include <map>
#include <stdexcept>
#include <utility>
#include "engine/device/Files.h"
#include "engine/scene/Workers.h"

namespace engine {

/// Shared by all threads.
static struct {
    std::mutex lock;
    std::map<std::string, std::shared_ptr<PictureFile>> ahead;  // an entry without file stays when it is opened
    std::deque<std::shared_ptr<PictureFile>> waiting;
    bool isWorking = false;

    void Add(const std::shared_ptr<PictureFile>& file, void (*work)()) {
        waiting.push_back(file);
        if (!std::exchange(isWorking, true)) Workers::Run(work);
    }
    std::shared_ptr<PictureFile> Next() {
        std::lock_guard guard(lock);
        isWorking = !waiting.empty();
        if (!isWorking) return nullptr;
        auto next = std::move(waiting.front());
        waiting.pop_front();
        return next;
    }
} pictureFiles;

void PictureFile::ReadAhead(const std::string& path) {
    std::lock_guard guard(pictureFiles.lock);
    auto [entry, isNew] = pictureFiles.ahead.try_emplace(path);
    if (isNew) pictureFiles.Add(entry->second = std::make_shared<PictureFile>(path), UnpackWaiting);
}

std::shared_ptr<PictureFile> PictureFile::Open(const std::string& path) {
    std::lock_guard guard(pictureFiles.lock);
    if (auto file = std::exchange(pictureFiles.ahead[path], nullptr)) return file;
    auto file = std::make_shared<PictureFile>(path);
    pictureFiles.Add(file, UnpackWaiting);
    return file;
}

void PictureFile::UnpackWaiting() {
    while (auto file = pictureFiles.Next()) file->Unpack();
}

void PictureFile::Unpack() {
    std::call_once(isUnpacked, [this] {
        try {
            pixels = Png::Read(Files::ReadAll(path));
        } catch (const std::exception& error) {
            mistake = error.what();
        }
    });
}

Png::Pixels PictureFile::Take() {
    Unpack();
    if (!mistake.empty()) throw std::runtime_error(mistake);
    return std::move(pixels);
}

}
