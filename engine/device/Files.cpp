#include "engine/device/Files.h"
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <map>
#include <mutex>
#include <unistd.h>
#include "engine/device/FileError.h"
#include "engine/device/FileStream.h"
#include "engine/device/LockFile.h"

namespace engine {

void ThrowFileError(const char* action, const std::string& path) {
    ThrowFileError(std::string("cannot ") + action + " " + path);
}

void ThrowFileError(const std::string& failure) {
    const int reason = errno;
    const std::string text = failure + ": " + std::strerror(reason);
    if (reason == EACCES || reason == EPERM || reason == EIO || reason == EISDIR) throw UnreadableFile(text);
    throw FileError(text);
}

namespace {
using Files::Path;

bool IsLeftOver(std::string_view name) { return name.ends_with(".part") || name.ends_with(".damaged"); }

template <class Iterator> void Collect(const Path& folder, bool folders, std::vector<Path>& found) {
    std::error_code error;
    for (Iterator entry(folder, error); !error && entry != Iterator(); entry.increment(error)) {
        std::error_code gone;  // files may vanish while we look
        if (folders ? entry->is_directory(gone) : entry->is_regular_file(gone) && !IsLeftOver(entry->path().native()))
            found.push_back(entry->path().native());
    }
    if (error) throw FileError("cannot list " + folder + ": " + error.message());
}

std::vector<Path> List(const Path& folder, bool below, bool folders) {
    std::vector<Path> found;
    if (below) Collect<std::filesystem::recursive_directory_iterator>(folder, folders, found);
    else Collect<std::filesystem::directory_iterator>(folder, folders, found);
    std::sort(found.begin(), found.end());
    return found;
}

/// A renamed file is only safe once its folder is on the disk too.
void FlushFolderOf(const Path& path) {
    size_t slash = path.rfind('/');
    int folder = open(slash == path.npos ? "." : path.substr(0, slash + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return;  // not every system lets us
    fsync(folder);
    close(folder);
}
}

Path Files::Join(const Path& a, const Path& b) {
    if (a.empty() || b.starts_with('/')) return b;
    if (b.empty()) return a;
    return a.ends_with('/') ? a + b : a + "/" + b;
}

bool Files::IsPlainName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

bool Files::FileExists(const Path& path) {
    std::error_code none;
    return std::filesystem::is_regular_file(path, none);
}

bool Files::FolderExists(const Path& path) {
    std::error_code none;
    return std::filesystem::is_directory(path, none);
}

void Files::CreateFolder(const Path& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error) throw FileError("cannot create folder " + path + ": " + error.message());
}

void Files::DeleteFile(const Path& path) {
    if (unlink(path.c_str()) != 0 && errno != ENOENT) ThrowFileError("delete", path);
}

void Files::DeleteFolder(const Path& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
    if (error) throw FileError("cannot delete folder " + path + ": " + error.message());
}

std::vector<Path> Files::ListFiles(const Path& folder, bool below) { return List(folder, below, false); }
std::vector<Path> Files::ListFolders(const Path& folder, bool below) { return List(folder, below, true); }

Bytes Files::ReadAll(const Path& path) { return FileStream(path, FileMode::Read).ReadWhole(); }
std::string Files::ReadText(const Path& path) { return ToText(ReadAll(path)); }

/// Each window of the game holds a number until it ends. After a kill the next one gets that number again, and with it
/// the names of the copies that were left half written.
static int NumberOfThisWindow() {
    static std::mutex gate;
    static std::map<Path, std::pair<int, std::unique_ptr<LockFile>>> windows;  // by the folder that they share
    const std::lock_guard guard(gate);
    auto& [number, lock] = windows[Files::Cache()];
    while (!lock) {
        try {
            auto wanted =
                std::make_unique<LockFile>(Files::Join(Files::Cache(), "window" + std::to_string(number) + ".lock"));
            wanted->Lock();
            lock = std::move(wanted);
        } catch (const LockBusy&) {
            ++number;
        } catch (const FileError&) {  // the disk is full, so nothing will be written either
            return getpid();
        }
    }
    return number;
}

Files::Path Files::CopyOf(const Path& path) {
    const int window = NumberOfThisWindow();
    return path + (window == 0 ? "" : "." + std::to_string(window)) + ".part";
}

void Files::Move(const Path& from, const Path& to) {
    if (std::rename(from.c_str(), to.c_str()) == 0) return;
    if (!FolderExists(to)) ThrowFileError("replace", to);
    SetAside(to);
    if (std::rename(from.c_str(), to.c_str()) != 0) ThrowFileError("replace", to);
}

void Files::Replace(const Path& path, const std::function<void(FileStream&)>& write) {
    Path part = CopyOf(path);
    try {
        FileStream file(part, FileMode::Create);
        write(file);
        file.Flush();
        file.Close();
        Move(part, path);
    } catch (...) {
        unlink(part.c_str());
        throw;
    }
    FlushFolderOf(path);
}

void Files::Replace(const Path& path, const Bytes& content) {
    Replace(path, [&](FileStream& file) { file.Write(content); });
}

void Files::Replace(const Path& path, std::string_view text) {
    Replace(path, [&](FileStream& file) { file.Write(std::as_bytes(std::span(text))); });
}

void Files::SetAside(const Path& path) {
    const Path aside = path + ".damaged";
    if (FolderExists(aside) || FolderExists(path)) DeleteFolder(aside);  // a folder and a file never replace each other
    if (std::rename(path.c_str(), aside.c_str()) != 0) ThrowFileError("set aside", path);
}

}
