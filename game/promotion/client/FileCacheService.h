#pragma once
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>
#include "engine/device/FileStream.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Keeps downloaded files across runs, each with the version that the server gave it. They lie under random names,
/// so no key ever becomes a path. A file enters the index only when it is whole and on the disk; whatever the index
/// does not name is deleted at the next start.
///
/// It belongs to the main thread, and to a `shared_ptr`. Workers read and write the disk, from copies.
class FileCacheService : public std::enable_shared_from_this<FileCacheService> {
public:
    struct CacheEntry {
        std::string Key, Hash;
        std::array<uint8_t, 16> FileBytes{};  // a random UUID, its first three fields little-endian
        bool isForThisRun = false;            // left out of the stored index

        std::string FileName() const;
        static void Describe(TypeBuilder<CacheEntry>& type);
    };

    /// The index as it is stored.
    struct CacheFile {
        std::optional<std::vector<CacheEntry>> Entries;

        static void Describe(TypeBuilder<CacheFile>& type);
    };

    /// The sole right to work on one key, until it is disposed or dropped.
    class Handle {
    public:
        const std::string Key;

        Handle(std::string key, std::function<void(Handle&)> free) : Key(std::move(key)), _free(std::move(free)) {}
        Handle(const Handle&) = delete;
        ~Handle() { Dispose(); }
        void Dispose();

    private:
        std::function<void(Handle&)> _free;
    };

    struct StoredFile {
        std::string path, hash;  // both empty when there is none
    };
    using Writer = std::function<Task<>(std::shared_ptr<FileStream> stream)>;

    uint64_t largestTotal = 100 << 20;  // bytes of all files; beyond that the oldest go

    explicit FileCacheService(const std::string& folder);

    Task<std::shared_ptr<Handle>> GetHandleAsync(std::string key, CancelToken token);  // waits until it is free
    StoredFile GetFileInfo(const Handle& handle) const;
    bool HasFile(const std::string& key) const { return _entries.contains(key); }
    /// An older file of the key stays until the new one is whole, and for good when the writer fails. On a disk that is
    /// nearly full this fails, because the child's saves need the room.
    Task<> AddFileAsync(std::shared_ptr<Handle> handle, Writer writeData, std::string hash);
    void RemoveFile(const Handle& handle);
    void DropAtNextStart(const std::string& key);

    Task<std::vector<std::string>> GetLocalKeys(std::function<bool(const std::string&)> isValid, CancelToken token);
    Task<> DeleteAllCachedFiles();
    Task<> WaitReadCacheFileAsync(CancelToken token);
    /// Changes reach the disk within a second by themselves. This is for when there may be no more frames.
    void SaveChanges();

private:
    using Entries = std::map<std::string, CacheEntry>;
    struct IndexFile;

    Entries _entries;
    std::string _cacheDirectory, _cacheFilePath;
    bool _requiresSave = false, isAutoSaving = false;
    std::set<std::string> _handles;                   // the keys that somebody holds
    std::optional<Task<Entries>> _readCacheFileTask;  // until its result has been taken over
    std::shared_ptr<IndexFile> indexFile;
    uint64_t saves = 0;
    std::string saveTrouble;  // why the last save failed

    bool EnsureCacheDirectoryExists() const;  // true when it had to be created
    Task<Entries> ReadCacheFileAsync() const;
    std::string PathOf(const CacheEntry& entry) const { return _cacheDirectory + "/" + entry.FileName(); }
    void RequireRoom() const;
    void DropOldest();
    void FreeHandle(const Handle& handle) { _handles.erase(handle.Key); }
    void RequireSave();
    Task<> AutoSave();
    Task<> SaveAsync();
};
