#include "tools/content/Packs.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>
#include "tools/content/WholeFile.h"

namespace {

std::vector<std::filesystem::path> FilmsIn(const std::string& folder) {
    std::vector<std::filesystem::path> films;
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".ogv") films.push_back(entry.path());
    std::ranges::sort(films);
    return films;
}

/// Another content, another text.
std::string VersionOf(const std::string& content) {
    uint64_t hash = 0xcbf29ce484222325;
    for (unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

}

void WritePack(const Pictures& pictures, const std::string& folder, const std::string& out) {
    nlohmann::ordered_json sprites = nlohmann::json::array();
    std::string data;
    for (auto& [page, list] : pictures.pages)
        for (const Picture& picture : list) {
            std::string png = picture.image.Png();
            sprites.push_back({{"name", picture.name},
                               {"offset", data.size()},
                               {"length", png.size()},
                               {"width", picture.image.width},
                               {"height", picture.image.height},
                               {"pivot", {picture.pivotX, picture.pivotY}},
                               {"pixelsPerUnit", Pictures::PixelsPerUnit}});
            data += png;
        }
    nlohmann::ordered_json films = nlohmann::json::array();
    for (const std::filesystem::path& path : FilmsIn(folder)) {
        std::string film = ReadFile(path);
        films.push_back({{"name", path.stem().string()}, {"offset", data.size()}, {"length", film.size()}});
        data += film;
    }
    std::string name = std::filesystem::path(folder).filename();
    std::string pack =
        nlohmann::ordered_json{{"isPacked", true}, {"sprites", sprites}, {"films", films}}.dump() + "\n" + data;
    WriteFile(out + "/" + name + "/bundlefile", pack);
    nlohmann::ordered_json provider{
        {"type", "StreamingAssetsResourceLoaderProvider"}, {"BundleDirectory", name}, {"BundleHash", VersionOf(pack)}};
    WriteFile(out + "/assets/" + name + ".json", provider.dump(1) + "\n");
}
