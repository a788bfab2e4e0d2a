#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <list>
#include <unistd.h>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"

namespace engine {

namespace {
using Files::Path;

struct OwnFolders {
    Path root, cacheRoot, game;
};

Path UsualFolder(const char* variable, const Path& belowHome) {
    const char *chosen = std::getenv(variable), *home = std::getenv("HOME");
    return Files::Join(chosen && *chosen ? chosen : Files::Join(home ? home : "/tmp", belowHome), "zandrel");
}

OwnFolders UsualFolders(const Path& game) {
    return {UsualFolder("XDG_DATA_HOME", ".local/share"), UsualFolder("XDG_CACHE_HOME", ".cache"), game};
}

OwnFolders& Own() {
    static OwnFolders own = UsualFolders("game");
    return own;
}

/// Goes with the program.
struct PassingFolder {
    Path path = std::filesystem::temp_directory_path() / "zandrel-XXXXXX";

    PassingFolder() {
        if (!mkdtemp(path.data())) ThrowFileError("create", path);
    }
    PassingFolder(const PassingFolder&) = delete;
    ~PassingFolder() {
        std::error_code none;
        std::filesystem::remove_all(path, none);
    }
};

std::list<PassingFolder> passingFolders;

/// A save is kept whole or not at all, so one closed folder in it is enough.
bool IsReadOnly(const Path& folder) {
    const auto isOpen = [](const Path& each) { return access(each.c_str(), W_OK | X_OK) == 0; };
    if (!isOpen(folder)) return true;
    namespace fs = std::filesystem;
    std::error_code error;  // another window may be at work here, and remove what is looked at
    for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
         !error && entry != end; entry.increment(error)) {
        std::error_code gone;
        if (entry->is_directory(gone) && !isOpen(entry->path()) && errno != ENOENT) return true;
    }
    return false;
}

/// All that can be read.
void CopyBelow(const Path& from, const Path& to) {
    namespace fs = std::filesystem;
    std::error_code closed;
    for (fs::recursive_directory_iterator entry(from, fs::directory_options::skip_permission_denied, closed), end;
         !closed && entry != end; entry.increment(closed)) {
        const fs::path copy = to / fs::relative(entry->path(), from);
        std::error_code none;
        if (entry->is_directory(none)) fs::create_directory(copy, none);
        else if (fs::copy_file(entry->path(), copy, none))
            fs::permissions(copy, fs::perms::owner_write, fs::perm_options::add, none);
    }
}

/// Where it cannot be made, whoever writes there hears of it: a home that is read-only keeps nobody from playing.
Path Made(const Path& folder) {
    try {
        Files::CreateFolder(folder);
    } catch (const FileError&) {
    }
    return folder;
}

/// From the program's folder upwards, until everything is there: an installed game has one folder, a
/// developer's has the built content beside the program and the written one in the source tree.
std::vector<Path> FindContentFolders() {
    std::vector<Path> folders;
    std::error_code none;
    for (auto above = std::filesystem::read_symlink("/proc/self/exe", none).parent_path();;
         above = above.parent_path()) {
        Path folder = above / "content";
        bool isSource = Files::FileExists(folder + "/scenes.json");
        if (isSource || (folders.empty() && Files::FolderExists(folder))) folders.push_back(folder);
        if (isSource || above == above.parent_path()) return folders;
    }
}

std::vector<Path>& Content() {
    static std::vector<Path> folders = FindContentFolders();
    return folders;
}
}

void Files::UseRoot(const Path& root, const Path& game) {
    if (!IsPlainName(game)) throw FileError("no name for a game: " + game);
    Own() = root.empty() ? UsualFolders(game) : OwnFolders{root, root, game};
}

void Files::UseCopyIfReadOnly() {
    OwnFolders& own = Own();
    const bool isCacheBelow = own.cacheRoot == own.root;
    try {
        if (IsReadOnly(Persistent()) || IsReadOnly(AppFiles())) {
            const Path copy = passingFolders.emplace_back().path;
            Log::Warning("Nothing is kept, because the game may not write everywhere below " + own.root);
            CopyBelow(own.root, copy);
            own.root = copy;
            if (isCacheBelow) own.cacheRoot = copy;
        }
        if (IsReadOnly(Cache())) own.cacheRoot = passingFolders.emplace_back().path;
    } catch (const std::exception& error) {  // nor is there room for a copy: the game plays without saving
        Log::Error(error.what());
    }
}

bool Files::IsKept() {
    return std::ranges::find(passingFolders, Own().root, &PassingFolder::path) == passingFolders.end();
}

Path Files::Persistent() { return Made(Join(Own().root, "games/" + Own().game + "/files")); }
Path Files::Cache() { return Made(Join(Own().cacheRoot, "games/" + Own().game + "/cache")); }
Path Files::AppFiles() { return Made(Join(Own().root, "shared")); }
Path Files::AppAssets() { return ContentFolders().empty() ? "" : ContentFolders().front(); }

const std::vector<Path>& Files::ContentFolders() { return Content(); }
void Files::UseContentFolders(std::vector<Path> folders) { Content() = std::move(folders); }

Path Files::FindContent(const Path& path) {
    for (const Path& folder : ContentFolders())
        if (Path file = Join(folder, path); FileExists(file)) return file;
    return {};
}

}
