#include "game/saving/hub/AndroidCoreAppFileInterface.h"
#include <stdexcept>
#include "engine/device/FileError.h"

namespace {
constexpr std::string_view hubRoot = "Root";

class ParcelStreamFileLock : public ILockFile {
public:
    explicit ParcelStreamFileLock(std::unique_ptr<LockFile> file) : file(std::move(file)) {}
    void Lock() override { file->Lock(); }
    void Unlock() override { file->Unlock(); }

private:
    std::unique_ptr<LockFile> file;
};

// The service knows "Root/v4/Save.json" as "/v4/Save.json".
std::string ForService(const std::string& path) {
    if (path.empty()) throw std::invalid_argument("path is empty");
    if (!path.starts_with(hubRoot)) throw std::invalid_argument(path + " does not start with root");
    return path.substr(hubRoot.size());
}

std::vector<std::string> FromService(std::vector<std::string> paths) {
    for (std::string& path : paths) path.insert(0, hubRoot);
    return paths;
}
}

AndroidCoreAppFileInterface::AndroidCoreAppFileInterface(std::string packageName, std::shared_ptr<IFileService> service)
    : _packageName(std::move(packageName)), _clientFileService(std::move(service)) {}

void AndroidCoreAppFileInterface::Dispose() {
    std::lock_guard lock(guard);
    _clientFileService = nullptr;
}

// A `FileError`, because a load takes any other error for damaged saves and resets all games.
std::shared_ptr<IFileService> AndroidCoreAppFileInterface::Service() {
    std::lock_guard lock(guard);
    if (!_clientFileService) throw FileError("Object was disposed");
    return _clientFileService;
}

std::string AndroidCoreAppFileInterface::RootPath() const { return std::string(hubRoot); }

std::unique_ptr<ILockFile> AndroidCoreAppFileInterface::CreateLockFile(const std::string& path) {
    return std::make_unique<ParcelStreamFileLock>(Service()->CreateLock(ForService(path)));
}

FileStream AndroidCoreAppFileInterface::CreateFile(const std::string& path) {
    return Service()->CreateFile(ForService(path));
}
FileStream AndroidCoreAppFileInterface::OpenFile(const std::string& path) {
    return Service()->OpenFile(ForService(path));
}
FileStream AndroidCoreAppFileInterface::OpenFileReadOnly(const std::string& path) {
    return Service()->OpenFile(ForService(path));
}
void AndroidCoreAppFileInterface::DeleteFile(const std::string& path) { Service()->Delete(ForService(path)); }
bool AndroidCoreAppFileInterface::FileExists(const std::string& path) { return Service()->Exists(ForService(path)); }
void AndroidCoreAppFileInterface::CreateDirectory(const std::string& path) {
    Service()->CreateDirectory(ForService(path));
}
void AndroidCoreAppFileInterface::DeleteDirectory(const std::string& path) { Service()->Delete(ForService(path)); }
bool AndroidCoreAppFileInterface::DirectoryExists(const std::string& path) {
    return Service()->Exists(ForService(path));
}

std::vector<std::string> AndroidCoreAppFileInterface::GetFiles(const std::string& path, const std::string& filter,
                                                               SearchOption option) {
    return FromService(Service()->ListFiles(ForService(path), filter, option == SearchOption::AllDirectories));
}

std::vector<std::string> AndroidCoreAppFileInterface::GetDirectories(const std::string& path, const std::string& filter,
                                                                     SearchOption option) {
    return FromService(Service()->ListDirectories(ForService(path), filter, option == SearchOption::AllDirectories));
}
