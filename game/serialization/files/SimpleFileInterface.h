#pragma once
#include "game/serialization/files/IFileInterface.h"

/// The files of a folder on this device.
class SimpleFileInterface : public IFileInterface {
public:
    explicit SimpleFileInterface(std::string basePath);

    std::string RootPath() const override;
    FileStream CreateFile(const std::string& path) override;
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;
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
    void MoveFile(const std::string& from, const std::string& to) override;
    FileStream TakeOver(const std::string& own, const std::string& path) override;

private:
    std::string basePath;
};
