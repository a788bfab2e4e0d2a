#include "game/serialization/files/FileInterfaceSandbox.h"
#include <algorithm>
#include <array>
#include <atomic>
#include <future>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

// How `Finish` survives a kill. It lists what it will do in a draft of its journal, one line for each file: "+" or
// "-", then the path below the root. It puts a copy of each new file beside the old one. Renaming the draft is the
// moment at which the save counts: from then on, whoever finds the journal moves the copies into place.

static constexpr const char* JournalName = "Commit.journal";
static constexpr const char* DraftName = "Commit.journal.part";
static constexpr const char* CopyEnding = ".new.part";

/// Calls `use(path, isWritten)` for each line, then deletes the journal.
template <class F> static void WorkOffJournal(IFileInterface& files, const char* name, F use) {
    std::string journal = Files::Join(files.RootPath(), name);
    if (!files.FileExists(journal)) return;
    for (const std::string& line : FileInterfaceExtensions::ReadAllLines(files, journal)) {
        bool isSound = line.size() > 1 && (line[0] == '+' || line[0] == '-') && line.find('\0') == line.npos &&
                       ("/" + line.substr(1) + "/").find("/../") == line.npos;
        if (isSound) use(files.RootPath() + "/" + line.substr(1), line[0] == '+');
    }
    files.DeleteFile(journal);
}

void FileInterfaceSandbox::FinishInterrupted(IFileInterface& files) {
    WorkOffJournal(files, JournalName, [&](const std::string& path, bool isWritten) {
        if (isWritten) {
            if (files.FileExists(path + CopyEnding)) files.MoveFile(path + CopyEnding, path);
            return;
        }
        try {
            files.DeleteFile(path);
        } catch (const UnreadableFile& error) {  // it must not stand in the way of all later saves
            Log::Error(error.what());
        }
    });
    WorkOffJournal(files, DraftName, [&](const std::string& path, bool) {
        if (files.FileExists(path + CopyEnding)) files.DeleteFile(path + CopyEnding);
    });
}

void FileInterfaceSandbox::Finish(const Rank& rank) {
    IFileInterface& original = *_originalFileInterface;
    for (const auto& [path, exists] : _directories.all)
        if (exists && !original.DirectoryExists(path)) original.CreateDirectory(path);

    std::vector<Changes::Change> changes = _originalToSandboxFile.all;
    std::ranges::stable_sort(changes, {}, [&](const Changes::Change& change) {
        return std::pair(!change.exists, rank ? rank(change.path) : 0);
    });
    std::string journal;
    for (const auto& [path, exists] : changes) journal += (exists ? "+" : "-") + GetLocalOriginal(path) + "\n";
    if (!changes.empty()) {
        std::string draft = Files::Join(RootPath(), DraftName);
        try {
            std::vector<FileStream> written;  // flushed at the end, which costs the disk far less
            written.emplace_back(original.CreateFile(draft)).Write(std::as_bytes(std::span(journal)));
            for (const auto& [path, exists] : changes)
                if (exists) written.push_back(original.TakeOver(Staged(path), path + CopyEnding));
            // Side by side, or the disk would be waited for once for each. More threads would cost more than they save.
            std::atomic<size_t> next = 0;
            std::array<std::future<void>, 4> flushes;
            for (std::future<void>& flush : flushes)
                flush = std::async(std::launch::async, [&] {
                    for (size_t file; (file = next++) < written.size();) {
                        written[file].Flush();
                        written[file].Close();
                    }
                });
            for (std::future<void>& flush : flushes) flush.get();
            original.MoveFile(draft, Files::Join(RootPath(), JournalName));
        } catch (...) {
            Log::Try([&] { FinishInterrupted(original); });
            throw;
        }
        FinishInterrupted(original);
    }

    for (const auto& [path, exists] : _directories.all)
        if (!exists) original.DeleteDirectory(path);
    _originalToSandboxFile = _directories = {};
}

FileInterfaceSandbox::FileInterfaceSandbox(std::shared_ptr<IFileInterface> original)
    : _originalFileInterface(std::move(original)), _localCachePath(Files::Join(Files::Cache(), "SANDBOX")) {
    staging.CreateDirectory(_localCachePath);
    DeleteStaged();
}

/// What a full disk refused must not take its last bytes either.
FileInterfaceSandbox::~FileInterfaceSandbox() {
    Log::Try([this] { DeleteStaged(); });
}

void FileInterfaceSandbox::DeleteStaged() {
    for (const std::string& leftOver : Files::ListFiles(_localCachePath, true)) staging.DeleteFile(leftOver);
}

void FileInterfaceSandbox::CreateDirectories() {
    for (const std::string& folder :
         _originalFileInterface->GetDirectories(RootPath(), "", SearchOption::AllDirectories))
        staging.CreateDirectory(Staged(folder));
}

std::string FileInterfaceSandbox::RootPath() const { return _originalFileInterface->RootPath(); }

std::string FileInterfaceSandbox::GetLocalOriginal(const std::string& path) const {
    return path.substr(std::min(path.size(), RootPath().size() + 1));
}
std::string FileInterfaceSandbox::Staged(const std::string& path) const {
    return Files::Join(_localCachePath, GetLocalOriginal(path));
}
std::string FileInterfaceSandbox::Unstaged(const std::string& path) const {
    return Files::Join(RootPath(), path.substr(_localCachePath.size() + 1));
}

// ---- files

FileStream FileInterfaceSandbox::CreateFile(const std::string& path) {
    _originalToSandboxFile.Record(path, true);
    return staging.CreateFile(Staged(path));
}

// A write that fails leaves the file as it was, so the save may go on without it.
void FileInterfaceSandbox::ReplaceFile(const std::string& path, std::span<const std::byte> content) {
    std::string copy = Files::Join(_localCachePath, "Replacement.part");
    FileStream file = staging.CreateFile(copy);
    file.Write(content);
    file.Close();
    staging.MoveFile(copy, Staged(path));
    _originalToSandboxFile.Record(path, true);
}

void FileInterfaceSandbox::MoveFile(const std::string& from, const std::string& to) {
    try {
        IFileInterface::MoveFile(from, to);
    } catch (const UnreadableFile&) {
        _originalFileInterface->MoveFile(from, to);  // at once, because no copy of it can wait for the end
    }
}

std::unique_ptr<ILockFile> FileInterfaceSandbox::CreateLockFile(const std::string&) {
    throw FileError("Sandbox does not support locks");
}

FileStream FileInterfaceSandbox::OpenFile(const std::string& path) {
    const Changes::Change* change = _originalToSandboxFile.Find(path);
    if (!change) ReplaceFile(path, FileInterfaceExtensions::ReadAllBytes(*_originalFileInterface, path));
    else if (!change->exists) throw FileError(path + " does not exist");
    return staging.OpenFile(Staged(path));
}

FileStream FileInterfaceSandbox::OpenFileReadOnly(const std::string& path) {
    return _originalToSandboxFile.Find(path) ? OpenFile(path) : _originalFileInterface->OpenFile(path);
}

void FileInterfaceSandbox::DeleteFile(const std::string& path) {
    if (_originalToSandboxFile.Find(path)) staging.DeleteFile(Staged(path));
    _originalToSandboxFile.Record(path, false);
}

bool FileInterfaceSandbox::FileExists(const std::string& path) {
    const Changes::Change* change = _originalToSandboxFile.Find(path);
    return change ? change->exists : _originalFileInterface->FileExists(path);
}

// ---- folders

void FileInterfaceSandbox::CreateDirectory(const std::string& path) {
    if (const Changes::Change* change = _directories.Find(path); change && change->exists) return;
    staging.CreateDirectory(Staged(path));
    _directories.Record(path, true);
}

void FileInterfaceSandbox::DeleteDirectory(const std::string& path) {
    Changes::Change* change = _directories.Find(path);
    if (!change || !change->exists) return;
    if (!Files::ListFiles(Staged(path), true).empty()) throw FileError(path + " is not empty");
    staging.DeleteDirectory(Staged(path));
    change->exists = false;
}

bool FileInterfaceSandbox::DirectoryExists(const std::string& path) {
    const Changes::Change* change = _directories.Find(path);
    return change ? change->exists : _originalFileInterface->DirectoryExists(path);
}

// What is staged is filtered the other way round: a file by any part of its path, a folder by the end.

std::vector<std::string> FileInterfaceSandbox::GetFiles(const std::string& path, const std::string& filter,
                                                        SearchOption option) {
    std::vector<std::string> found;
    if (DirectoryExists(path) && _originalFileInterface->DirectoryExists(path))
        found = _originalFileInterface->GetFiles(path, filter, option);
    if (staging.DirectoryExists(Staged(path)))
        for (const std::string& file : staging.GetFiles(Staged(path), "", option))
            if (file.find(filter) != file.npos) found.push_back(Unstaged(file));
    return _originalToSandboxFile.WithoutDeleted(std::move(found));
}

std::vector<std::string> FileInterfaceSandbox::GetDirectories(const std::string& path, const std::string& filter,
                                                              SearchOption option) {
    std::vector<std::string> found;
    if (DirectoryExists(path) && _originalFileInterface->DirectoryExists(path))
        found = _originalFileInterface->GetDirectories(path, filter, option);
    if (staging.DirectoryExists(Staged(path)))
        for (const std::string& folder : staging.GetDirectories(Staged(path), "", option))
            if (folder.ends_with(filter)) found.push_back(Unstaged(folder));
    return _directories.WithoutDeleted(std::move(found));
}

// ---- what was touched

FileInterfaceSandbox::Changes::Change* FileInterfaceSandbox::Changes::Find(const std::string& path) {
    if (path.empty()) throw FileError("path is empty");
    auto found = std::ranges::find(all, path, &Change::path);
    return found != all.end() ? &*found : nullptr;
}

void FileInterfaceSandbox::Changes::Record(const std::string& path, bool exists) {
    if (Change* change = Find(path)) change->exists = exists;
    else all.push_back({path, exists});
}

std::vector<std::string> FileInterfaceSandbox::Changes::WithoutDeleted(std::vector<std::string> paths) {
    std::erase_if(paths, [&](const std::string& path) { return Find(path) && !Find(path)->exists; });
    std::ranges::sort(paths);
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}
