#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/device/FileStream.h"
#include "game/core/Engine.h"

enum class SearchOption : int32_t { TopDirectoryOnly = 0, AllDirectories = 1 };

/// Locked by one holder at a time, in any app; dropping it unlocks.
struct ILockFile {
    virtual ~ILockFile() = default;
    virtual void Lock() = 0;  // never waits: throws when somebody else has it
    virtual void Unlock() = 0;
};

/// Where the games keep what they share. All paths begin with `RootPath`.
struct IFileInterface {
    virtual ~IFileInterface() = default;
    virtual std::string RootPath() const = 0;
    virtual bool IsHubService() const { return false; }          // the files are those of the hub app
    virtual FileStream CreateFile(const std::string& path) = 0;  // empties an old one
    virtual std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) = 0;
    virtual FileStream OpenFile(const std::string& path) = 0;
    virtual FileStream OpenFileReadOnly(const std::string& path) = 0;
    virtual void DeleteFile(const std::string& path) = 0;
    virtual bool FileExists(const std::string& path) = 0;
    virtual void CreateDirectory(const std::string& path) = 0;
    virtual void DeleteDirectory(const std::string& path) = 0;
    virtual bool DirectoryExists(const std::string& path) = 0;
    virtual std::vector<std::string> GetFiles(const std::string& path, const std::string& filter,
                                              SearchOption option) = 0;
    virtual std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                                    SearchOption option) = 0;

    /// Replaces `to`. Where files cannot be renamed it copies, and `from` goes only once `to` is whole.
    virtual void MoveFile(const std::string& from, const std::string& to);
    /// Takes a file of this app's own folders, which is gone then. Whoever needs it on the disk flushes the answer.
    virtual FileStream TakeOver(const std::string& own, const std::string& path);
    /// A reader finds the old or the new content, never a part of either.
    virtual void ReplaceFile(const std::string& path, std::span<const std::byte> content);
};
