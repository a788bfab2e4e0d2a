#pragma once
#include <mutex>
#include "engine/device/services/IFileServiceHost.h"
#include "game/serialization/files/IFileInterface.h"

/// The files of the hub app, through its service. Streams and locks stay usable when the service is gone.
class AndroidCoreAppFileInterface : public IFileInterface {
public:
    AndroidCoreAppFileInterface(std::string packageName, std::shared_ptr<IFileService> service);

    const std::string& PackageName() const { return _packageName; }
    void Dispose();  // from any thread; every later operation throws `FileError`

    std::string RootPath() const override;
    bool IsHubService() const override { return true; }
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;
    FileStream CreateFile(const std::string& path) override;
    FileStream OpenFile(const std::string& path) override;
    FileStream OpenFileReadOnly(const std::string& path) override;
    void DeleteFile(const std::string& path) override;
    bool FileExists(const std::string& path) override;
    void CreateDirectory(const std::string& path) override;
    void DeleteDirectory(const std::string& path) override;
    bool DirectoryExists(const std::string& path) override;
    std::vector<std::string> GetFiles(const std::string& path, const std::string& filter, SearchOption option) override;
    std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                            SearchOption option) override;

private:
    std::string _packageName;
    std::mutex guard;  // of the service
    std::shared_ptr<IFileService> _clientFileService;

    std::shared_ptr<IFileService> Service();
};
