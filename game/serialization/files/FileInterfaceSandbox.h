#pragma once
#include <functional>
#include "game/serialization/files/SimpleFileInterface.h"

/// Keeps the changes of one save in a folder of this app until `Finish` hands them to the interface that it wraps,
/// all of them or none. There is one at a time, and whoever uses it holds the lock of the shared files.
class FileInterfaceSandbox : public IFileInterface {
public:
    using Rank = std::function<int(const std::string& path)>;

    explicit FileInterfaceSandbox(std::shared_ptr<IFileInterface> original);
    ~FileInterfaceSandbox() override;

    void CreateDirectories();  // those of the wrapped interface, before anything is written
    /// Files take their places by ascending rank, else as they were first touched; deletions come last.
    void Finish(const Rank& rank = nullptr);
    /// After a game was killed inside `Finish`: completes it, or takes it back when no file was replaced yet.
    static void FinishInterrupted(IFileInterface& files);

    std::string RootPath() const override;
    FileStream CreateFile(const std::string& path) override;
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;  // throws
    FileStream OpenFile(const std::string& path) override;                        // counts as a change
    FileStream OpenFileReadOnly(const std::string& path) override;
    void DeleteFile(const std::string& path) override;
    bool FileExists(const std::string& path) override;
    void CreateDirectory(const std::string& path) override;
    void DeleteDirectory(const std::string& path) override;  // only one that was made here
    bool DirectoryExists(const std::string& path) override;
    std::vector<std::string> GetFiles(const std::string& path, const std::string& filter, SearchOption option) override;
    std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                            SearchOption option) override;
    void ReplaceFile(const std::string& path, std::span<const std::byte> content) override;
    void MoveFile(const std::string& from, const std::string& to) override;

private:
    /// Paths of the wrapped interface in the order in which they were first touched.
    struct Changes {
        struct Change {
            std::string path;
            bool exists;  // else deleted
        };
        std::vector<Change> all;

        Change* Find(const std::string& path);  // refuses an empty one
        void Record(const std::string& path, bool exists);
        std::vector<std::string> WithoutDeleted(std::vector<std::string> paths);  // each once
    };

    std::shared_ptr<IFileInterface> _originalFileInterface;
    std::string _localCachePath;
    SimpleFileInterface staging{_localCachePath};
    Changes _originalToSandboxFile, _directories;

    void DeleteStaged();
    std::string GetLocalOriginal(const std::string& path) const;  // below the root
    std::string Staged(const std::string& path) const;
    std::string Unstaged(const std::string& path) const;
};
