#include "engine/device/Files.h"
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>
#include "engine/device/FileError.h"
#include "engine/device/FileStream.h"

namespace engine {

void ThrowFileError(const char* action, const std::string& path) {
    throw FileError(std::string("cannot ") + action + " " + path + ": " + std::strerror(errno));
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

Bytes Files::ReadAll(const Path& path) {
    FileStream file(path, FileMode::Read);
    Bytes content(static_cast<size_t>(file.Length()));
    size_t filled = 0;
    while (int count = file.Read(std::span(content).subspan(filled))) filled += count;
    content.resize(filled);
    return content;
}

std::string Files::ReadText(const Path& path) {
    Bytes content = ReadAll(path);
    return {reinterpret_cast<const char*>(content.data()), content.size()};
}

void Files::Replace(const Path& path, const std::function<void(FileStream&)>& write) {
    Path part = path + ".part";
    try {
        FileStream file(part, FileMode::Create);
        write(file);
        file.Flush();
        file.Close();
        if (std::rename(part.c_str(), path.c_str()) != 0) ThrowFileError("replace", path);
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
    if (std::rename(path.c_str(), (path + ".damaged").c_str()) != 0) ThrowFileError("set aside", path);
}

}
