#include "game/promotion/client/FileCacheService.h"
#include <filesystem>
#include <mutex>
#include <random>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/scene/tasks/OnWorker.h"

/// Two saves may be under way at once. They write one after the other, and an older one never after a newer.
struct FileCacheService::IndexFile {
    std::mutex lock;
    uint64_t lastWritten = 0;
};

namespace {
// Not from the game's generator: a run with a fixed seed would draw the names of the run before.
std::array<uint8_t, 16> NewCacheIdentifier() {
    std::random_device random;
    std::array<uint8_t, 16> bytes;
    for (uint8_t& byte : bytes) byte = static_cast<uint8_t>(random());
    bytes[7] = (bytes[7] & 0x0F) | 0x40;  // version 4
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    return bytes;
}

void DeleteCachedFile(const std::string& path) {
    Log::Try([&] { Files::DeleteFile(path); });
}
}

std::string FileCacheService::CacheEntry::FileName() const {
    std::string name;
    for (int place : {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15}) {
        if (place == 5 || place == 7 || place == 8 || place == 10) name += '-';
        for (int digit : {FileBytes[place] >> 4, FileBytes[place] & 15}) name += "0123456789abcdef"[digit];
    }
    return name;
}

void FileCacheService::Handle::Dispose() {
    if (auto free = std::exchange(_free, nullptr)) free(*this);
}

FileCacheService::FileCacheService(const std::string& folder)
    : _cacheDirectory(Files::Join(folder, "CacheFilesV2")), _cacheFilePath(_cacheDirectory + "/CacheFile.json"),
      indexFile(std::make_shared<IndexFile>()) {
    if (!EnsureCacheDirectoryExists()) _readCacheFileTask = ReadCacheFileAsync();
}

bool FileCacheService::EnsureCacheDirectoryExists() const {
    if (Files::FolderExists(_cacheDirectory)) return false;
    Files::CreateFolder(_cacheDirectory);
    return true;
}

Task<FileCacheService::Entries> FileCacheService::ReadCacheFileAsync() const {
    auto read = [folder = std::filesystem::path(_cacheDirectory), index = _cacheFilePath] {
        Entries entries;
        std::set<std::filesystem::path> kept{index};
        try {
            CacheFile file{std::vector<CacheEntry>()};
            if (Files::FileExists(index)) file = Json::Read<CacheFile>(Files::ReadText(index));
            if (!file.Entries) throw std::runtime_error("it has no Entries");
            for (const CacheEntry& entry : *file.Entries) {
                std::error_code missing;
                const std::filesystem::path path = folder / entry.FileName();
                if (std::filesystem::file_size(path, missing) == 0 || missing || entries.contains(entry.Key)) continue;
                if (kept.insert(path).second) entries.emplace(entry.Key, entry);
            }
        } catch (const std::exception& error) {
            Log::Error(std::string("Exception while reading cache file:") + error.what());
        }
        Log::Try([&] {
            for (const auto& file : std::filesystem::directory_iterator(folder))
                if (!kept.contains(file.path())) DeleteCachedFile(file.path());
        });
        return entries;
    };
    return OnWorker(read);
}

Task<> FileCacheService::WaitReadCacheFileAsync(CancelToken token) {
    auto self = shared_from_this();
    while (_readCacheFileTask && !_readCacheFileTask->IsDone()) co_await NextFrame(token);
    if (_readCacheFileTask) _entries = std::exchange(_readCacheFileTask, std::nullopt)->Result();
}

Task<std::shared_ptr<FileCacheService::Handle>> FileCacheService::GetHandleAsync(std::string key, CancelToken token) {
    auto self = shared_from_this();
    co_await WaitReadCacheFileAsync(token);
    while (_handles.contains(key)) co_await NextFrame(token);
    if (token.IsCancelled()) throw Cancelled();
    _handles.insert(key);
    std::function<void(Handle&)> _freeHandle = [self](Handle& handle) { self->FreeHandle(handle); };
    co_return std::make_shared<Handle>(key, _freeHandle);
}

FileCacheService::StoredFile FileCacheService::GetFileInfo(const Handle& handle) const {
    auto entry = _entries.find(handle.Key);
    if (entry == _entries.end() || !Files::FileExists(PathOf(entry->second))) return {};
    return {PathOf(entry->second), entry->second.Hash};
}

Task<> FileCacheService::AddFileAsync(std::shared_ptr<Handle> handle, Writer writeData, std::string hash) {
    auto self = shared_from_this();
    if (!handle) throw std::invalid_argument("handle");
    const CacheEntry entry{handle->Key, hash, NewCacheIdentifier()};
    try {
        EnsureCacheDirectoryExists();
        RequireRoom();
        auto stream = std::make_shared<FileStream>(PathOf(entry), FileMode::Create);
        Task<> writing = writeData(stream);
        co_await writing;
        if (stream->Length() == 0) Log::Error("Downloaded " + entry.Key + " but stream size is 0!");
        std::function<void()> finish = [stream] {
            stream->Flush();
            stream->Close();
        };
        co_await OnWorker(finish);
    } catch (...) {
        DeleteCachedFile(PathOf(entry));
        throw;
    }
    RemoveFile(*handle);
    _entries.emplace(entry.Key, entry);
    DropOldest();
    RequireSave();
}

void FileCacheService::RequireRoom() const {
    constexpr uintmax_t SaveRoom = 200 << 20;
    std::error_code unknown;
    const std::filesystem::space_info disk = std::filesystem::space(_cacheDirectory, unknown);
    if ((!unknown && disk.available < SaveRoom) || static_cast<uintmax_t>(Device::Current().freeMB) << 20 < SaveRoom)
        throw std::runtime_error("The disk is nearly full");
}

void FileCacheService::DropOldest() {
    uintmax_t total = 0;
    std::multimap<std::filesystem::file_time_type, std::string> byAge;
    for (const auto& [key, entry] : _entries) {
        std::error_code missing;
        const std::filesystem::directory_entry file(PathOf(entry), missing);
        if (const uintmax_t size = file.file_size(missing); !missing) total += size;
        byAge.emplace(file.last_write_time(missing), key);
    }
    for (auto oldest = byAge.begin(); total > largestTotal && oldest != byAge.end(); ++oldest) {
        if (_handles.contains(oldest->second)) continue;  // somebody is at work on it, as on the newest
        auto dropped = _entries.extract(oldest->second);
        std::error_code missing;
        total -= std::filesystem::file_size(PathOf(dropped.mapped()), missing);
        DeleteCachedFile(PathOf(dropped.mapped()));
    }
}

void FileCacheService::RemoveFile(const Handle& handle) {
    auto removed = _entries.extract(handle.Key);
    if (!removed) return;
    DeleteCachedFile(PathOf(removed.mapped()));
    RequireSave();
}

void FileCacheService::DropAtNextStart(const std::string& key) {
    auto entry = _entries.find(key);
    if (entry != _entries.end() && !std::exchange(entry->second.isForThisRun, true)) RequireSave();
}

Task<std::vector<std::string>> FileCacheService::GetLocalKeys(std::function<bool(const std::string&)> isValid,
                                                              CancelToken token) {
    auto self = shared_from_this();
    co_await WaitReadCacheFileAsync(token);
    std::vector<std::string> keys;
    for (const auto& entry : _entries)
        if (isValid(entry.first)) keys.push_back(entry.first);
    co_return keys;
}

Task<> FileCacheService::DeleteAllCachedFiles() {
    auto self = shared_from_this();
    co_await WaitReadCacheFileAsync(CancelToken());
    for (const auto& entry : _entries) DeleteCachedFile(PathOf(entry.second));
    _entries.clear();
    co_await SaveAsync();
}

void FileCacheService::SaveChanges() {
    if (_requiresSave) SaveAsync();
}

void FileCacheService::RequireSave() {
    _requiresSave = true;
    if (!std::exchange(isAutoSaving, true)) AutoSave();
}

// Runs only while there is something to save, and keeps no cache alive that nobody else wants.
Task<> FileCacheService::AutoSave() {
    const std::weak_ptr<FileCacheService> weak = weak_from_this();
    while (_requiresSave) {
        co_await Seconds(1);
        if (weak.expired()) co_return;
        if (_requiresSave) co_await SaveAsync();
        if (weak.expired()) co_return;
    }
    isAutoSaving = false;
}

Task<> FileCacheService::SaveAsync() {
    auto self = shared_from_this();
    _requiresSave = false;  // before the copy is taken: a change during the write sets it again
    if (!Files::FolderExists(_cacheDirectory)) {
        _entries.clear();
        Log::Info("Cache directory was deleted, cleaning entries!!");
        co_return;
    }
    CacheFile snapshot{std::vector<CacheEntry>()};
    for (const auto& entry : _entries)
        if (!entry.second.isForThisRun) snapshot.Entries->push_back(entry.second);
    std::function<void()> write = [snapshot, file = indexFile, path = _cacheFilePath, number = ++saves] {
        std::lock_guard guard(file->lock);
        if (number < file->lastWritten) return;
        Files::Replace(path, Json::Write(snapshot));
        file->lastWritten = number;
    };
    try {
        co_await OnWorker(write);
        saveTrouble.clear();
    } catch (const std::exception& error) {
        const std::string trouble = error.what();
        if (std::exchange(saveTrouble, trouble) != trouble) Log::Error(trouble);  // a disk may stay full for days
        RequireSave();
    }
}

void FileCacheService::CacheEntry::Describe(TypeBuilder<CacheEntry>& type) {
    type.Name("Game", "FileCacheService+CacheEntry");
    type.Field("Key", &CacheEntry::Key);
    type.Field("Hash", &CacheEntry::Hash);
    type.Field("FileBytes", &CacheEntry::FileBytes);
}
template struct Registered<FileCacheService::CacheEntry>;

void FileCacheService::CacheFile::Describe(TypeBuilder<CacheFile>& type) {
    type.Name("Game", "FileCacheService+CacheFile");
    type.Field("Entries", &CacheFile::Entries);
}
template struct Registered<FileCacheService::CacheFile>;
