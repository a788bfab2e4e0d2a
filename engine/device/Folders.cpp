#include <cstdlib>
#include <filesystem>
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
