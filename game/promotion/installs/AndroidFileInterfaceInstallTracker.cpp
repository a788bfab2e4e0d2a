#include "game/promotion/installs/AndroidFileInterfaceInstallTracker.h"
#include <algorithm>
#include <cctype>
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/saving/hub/AndroidCoreAppFileInterface.h"
#include "game/saving/hub/FileInterfaceConnection.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

/// What the attempts of one search share. They may outlive it.
struct InstallSearch {
    std::string app;
    CancelSource source;
    std::optional<InstallTrackEntry> result;
};

namespace {
// The identifier comes from a remote record and becomes the name of a file.
bool IsPackageName(const std::string& name) {
    auto isAllowed = [](unsigned char letter) {
        return letter < 128 && (std::isalnum(letter) || letter == '.' || letter == '_' || letter == '-');
    };
    return !name.empty() && name.find("..") == name.npos && std::ranges::all_of(name, isAllowed);
}

std::string TrackFolderOf(IFileInterface& files) {
    return Files::Join(files.RootPath(), AndroidFileInterfaceInstallTracker::FolderName);
}

std::optional<InstallTrackEntry> TryGetTrackEntry(IFileInterface& files, const std::string& app) {
    const std::string path = Files::Join(TrackFolderOf(files), app + ".json");
    if (!files.FileExists(path)) return std::nullopt;
    const std::string text = FileInterfaceExtensions::ReadAllText(files, path);
    files.DeleteFile(path);
    auto entry = Json::Read<InstallTrackEntry>(text);
    if (entry.Expiry() > Date::Now()) return entry;
    return std::nullopt;
}

Task<> SearchOtherApp(std::string other, std::shared_ptr<InstallSearch> search) {
    try {
        FileInterfaceConnection::Pointer connection =
            co_await FileInterfaceConnection::TryCreateAsync(other, search->source.Token());
        auto files = connection ? connection->FileInterface() : nullptr;
        auto entry = files ? TryGetTrackEntry(*files, search->app) : std::nullopt;
        if (!entry || search->source.Token().IsCancelled()) co_return;
        search->result = entry;
        search->source.Cancel();
    } catch (const std::exception&) {  // what is wrong with another app is not this one's concern
    }
}
}

AndroidFileInterfaceInstallTracker::AndroidFileInterfaceInstallTracker()
    : _appIdentifier(Device::Current().app),
      _connectTask(FileInterfaceConnection::TryCreateAsync(_appIdentifier, CancelToken())) {}

// Neither task touches the tracker after its first wait, so the tracker may go meanwhile.
Task<std::optional<InstallTrackEntry>> AndroidFileInterfaceInstallTracker::TryGetInstallTrackEntry() {
    auto search = std::make_shared<InstallSearch>();
    search->app = _appIdentifier;
    std::vector<Task<>> attempts;
    for (const std::string& other : FileInterfaceConnection::GetOthersNames())
        if (other != _appIdentifier) attempts.push_back(SearchOtherApp(other, search));
    int frames = Clock::Frames(CancelationTokenWaitMiliseconds / 1000.0f);
    while (frames-- > 0 && !search->result && !std::ranges::all_of(attempts, &Task<>::IsDone)) co_await NextFrame();
    search->source.Cancel();
    co_return search->result;
}

Task<> AndroidFileInterfaceInstallTracker::AddInstallTrackEntry(InstallTrackEntry entry) {
    if (!IsPackageName(entry.TargetApplication))
        co_return Log::Error("This is no package identifier: " + entry.TargetApplication);
    try {
        FileInterfaceConnection::Pointer connection = co_await _connectTask;
        auto files = connection ? connection->FileInterface() : nullptr;
        if (!files) co_return Log::Error("Failed to connect to file service!");
        const std::string folder = TrackFolderOf(*files);
        if (!files->DirectoryExists(folder)) files->CreateDirectory(folder);
        FileInterfaceExtensions::WriteAllText(*files, Files::Join(folder, entry.TargetApplication + ".json"),
                                              Json::Write(entry));
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}
