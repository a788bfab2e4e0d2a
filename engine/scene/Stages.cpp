#include "engine/scene/Stages.h"
#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include "engine/device/Files.h"

namespace engine {

namespace {
std::string builtStageFolder, stageFolder;

/// Sources are the last of the content folders.
std::filesystem::path StagesFolder() {
    const auto& folders = Files::ContentFolders();
    return folders.empty() ? "" : std::filesystem::path(folders.back()).parent_path() / "tests/stages";
}
}

std::vector<std::string> Stages::Names() {
    std::vector<std::string> names;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(StagesFolder(), none))
        if (entry.is_directory()) names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

std::string Stages::Holding(const std::string& scene) {
    std::string holder;
    for (const std::string& stage : Names())
        for (const std::string& path : Files::ListFiles(StagesFolder() / stage, true)) {
            if (!path.ends_with("/" + scene + ".json")) continue;
            if (!holder.empty())
                throw std::invalid_argument("the stages " + holder + " and " + stage + " both have a " + scene);
            holder = stage;
        }
    return holder;
}

void Stages::Use(const std::string& stage) {
    if (!std::ranges::count(Names(), stage)) throw std::invalid_argument("there is no stage " + stage);
    std::vector<std::string> folders = Files::ContentFolders();
    std::erase(folders, builtStageFolder);
    std::erase(folders, stageFolder);
    builtStageFolder = std::filesystem::path(folders.front()).parent_path() / "stages" / stage;
    stageFolder = StagesFolder() / stage;
    folders.insert(folders.begin(), {builtStageFolder, stageFolder});
    Files::UseContentFolders(std::move(folders));
}

std::string Stages::Folder() { return std::ranges::count(Files::ContentFolders(), stageFolder) ? stageFolder : ""; }

}
