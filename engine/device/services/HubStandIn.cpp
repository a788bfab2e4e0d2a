#include "engine/device/services/HubStandIn.h"
#include <algorithm>
#include <filesystem>
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

namespace {

/// Paths begin with "/", which is the folder itself.
class HubFolder : public IFileService {
public:
    explicit HubFolder(std::string folder) : folder(std::move(folder)) {
        try {
            Files::CreateFolder(this->folder);
        } catch (const FileError&) {  // whoever writes there hears of it
        }
    }

    FileStream CreateFile(const std::string& path) override { return FileStream(Full(path), FileMode::Create); }
    FileStream OpenFile(const std::string& path) override { return FileStream(Full(path), FileMode::ReadWrite); }
    std::unique_ptr<LockFile> CreateLock(const std::string& path) override {
        return std::make_unique<LockFile>(Full(path));
    }
    bool Exists(const std::string& path) override {
        return Files::FileExists(Full(path)) || Files::FolderExists(Full(path));
    }
    void Delete(const std::string& path) override {
        if (Files::FolderExists(Full(path))) Files::DeleteFolder(Full(path));
        else Files::DeleteFile(Full(path));
    }
    void CreateDirectory(const std::string& path) override { Files::CreateFolder(Full(path)); }
    std::vector<std::string> ListFiles(const std::string& path, const std::string& ending, bool below) override {
        return Relative(Files::ListFiles(Full(path), below),
                        [&](const std::string& file) { return file.ends_with(ending); });
    }
    std::vector<std::string> ListDirectories(const std::string& path, const std::string& part, bool below) override {
        return Relative(Files::ListFolders(Full(path), below),
                        [&](const std::string& found) { return found.find(part) != found.npos; });
    }

private:
    std::string folder;

    std::string Full(const std::string& path) const {
        for (const auto& name : std::filesystem::path(path))
            if (name == "..") throw FileError("outside of the hub's folder: " + path);
        return folder + (path.starts_with('/') ? "" : "/") + path;
    }
    template <class F> std::vector<std::string> Relative(std::vector<std::string> paths, F accept) const {
        for (std::string& path : paths) path.erase(0, folder.size());
        std::erase_if(paths, [&](const std::string& path) { return !accept(path); });
        return paths;
    }
};

}

bool HubStandIn::Bind(const std::string& package, IConnectionCallbacks& callbacks) {
    Device& device = Device::Current();
    const bool isOwn = package == device.app && !std::ranges::count(device.packages, package);
    if (!isOwn && (!device.hub || !std::ranges::count(device.packages, package))) return false;
    {
        std::lock_guard guard(lock);
        bound.push_back(&callbacks);
    }
    IConnectionCallbacks* told = &callbacks;
    if (isOwn) {  // an app's own service always answers, and offers the app's own files
        Tell(told, [told, folder = Files::Persistent()] { told->Connected(std::make_shared<HubFolder>(folder)); });
        return true;
    }
    const std::string& behaviour = device.hub->behaviour;
    if (behaviour == "refuses") Tell(told, [told] { told->NullBinding(); });
    if (behaviour == "connects" || behaviour == "dies") {
        std::string folder = Files::Join(Files::AppFiles(), device.hub->folder);
        Tell(told, [told, folder] { told->Connected(std::make_shared<HubFolder>(folder)); });
    }
    if (behaviour == "dies") DieSoon(told);
    return true;  // "silent" never answers
}

void HubStandIn::Unbind(IConnectionCallbacks& callbacks) {
    std::lock_guard guard(lock);
    std::erase(bound, &callbacks);
}

std::vector<std::string> HubStandIn::GetOthers() {
    Device& device = Device::Current();
    return device.hub ? device.packages : std::vector<std::string>();
}

void HubStandIn::Tell(IConnectionCallbacks* callbacks, std::function<void()> report) {
    Workers::Run([this, callbacks, report] {
        std::lock_guard guard(lock);
        if (std::ranges::count(bound, callbacks)) report();
    });
}

Task<> HubStandIn::DieSoon(IConnectionCallbacks* callbacks) {
    co_await Seconds(1);
    if (auto& hub = Device::Current().hub) hub->behaviour = "refuses";  // it stays dead
    Tell(callbacks, [callbacks] { callbacks->Died(); });
}

}
