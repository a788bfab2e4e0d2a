#include "game/serialization/files/SimpleFileInterface.h"
#include <cstdio>
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/LockFile.h"

class NativeLockFile : public ILockFile {
public:
    explicit NativeLockFile(const std::string& path) : file(path) {}
    void Lock() override { file.Lock(); }
    void Unlock() override { file.Unlock(); }

private:
    LockFile file;
};

SimpleFileInterface::SimpleFileInterface(std::string basePath) : basePath(std::move(basePath)) {}

std::string SimpleFileInterface::RootPath() const { return basePath; }
FileStream SimpleFileInterface::CreateFile(const std::string& path) { return {path, FileMode::Create}; }
std::unique_ptr<ILockFile> SimpleFileInterface::CreateLockFile(const std::string& path) {
    return std::make_unique<NativeLockFile>(path);
}
FileStream SimpleFileInterface::OpenFile(const std::string& path) { return {path, FileMode::ReadWrite}; }
FileStream SimpleFileInterface::OpenFileReadOnly(const std::string& path) { return {path, FileMode::Read}; }
void SimpleFileInterface::DeleteFile(const std::string& path) { Files::DeleteFile(path); }
void SimpleFileInterface::MoveFile(const std::string& from, const std::string& to) { Files::Move(from, to); }
/// The shared files and the app's own may lie on different disks.
FileStream SimpleFileInterface::TakeOver(const std::string& own, const std::string& path) {
    if (std::rename(own.c_str(), path.c_str()) != 0) return IFileInterface::TakeOver(own, path);
    return OpenFile(path);
}
bool SimpleFileInterface::FileExists(const std::string& path) { return Files::FileExists(path); }
void SimpleFileInterface::CreateDirectory(const std::string& path) { Files::CreateFolder(path); }
void SimpleFileInterface::DeleteDirectory(const std::string& path) { Files::DeleteFolder(path); }
bool SimpleFileInterface::DirectoryExists(const std::string& path) { return Files::FolderExists(path); }

std::vector<std::string> SimpleFileInterface::GetFiles(const std::string& path, const std::string& filter,
                                                       SearchOption option) {
    auto files = Files::ListFiles(path, option == SearchOption::AllDirectories);
    std::erase_if(files, [&](const std::string& file) { return !file.ends_with(filter); });
    return files;
}

std::vector<std::string> SimpleFileInterface::GetDirectories(const std::string& path, const std::string& filter,
                                                             SearchOption option) {
    auto folders = Files::ListFolders(path, option == SearchOption::AllDirectories);
    std::erase_if(folders, [&](const std::string& folder) { return folder.find(filter) == folder.npos; });
    return folders;
}
