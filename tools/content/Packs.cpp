#include "tools/content/Packs.h"
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>
#include "tools/content/WholeFile.h"

namespace {

/// Another content, another text.
std::string VersionOf(const std::string& content) {
    uint64_t hash = 0xcbf29ce484222325;
    for (unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

}

void WritePack(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
               const std::filesystem::path& out) {
    nlohmann::ordered_json sprites = nlohmann::json::array();
    std::string data;
    for (const Picture& picture : pictures) {
        std::string png = picture.image.Png();
        sprites.push_back({{"name", picture.name},
                           {"offset", data.size()},
                           {"length", png.size()},
                           {"width", picture.image.width},
                           {"height", picture.image.height},
                           {"pivot", {picture.pivotX, picture.pivotY}},
                           {"pixelsPerUnit", Picture::PixelsPerUnit}});
        data += png;
    }
    nlohmann::ordered_json films = nlohmann::json::array();
    for (const std::filesystem::path& path : filmFiles) {
        std::string film = ReadFile(path);
        films.push_back({{"name", path.stem().string()}, {"offset", data.size()}, {"length", film.size()}});
        data += film;
    }
    const std::string name = "RuntimeResources";
    std::string pack =
        nlohmann::ordered_json{{"isPacked", true}, {"sprites", sprites}, {"films", films}}.dump() + "\n" + data;
    WriteFile(out / name / "bundlefile", pack);
    nlohmann::ordered_json provider{
        {"type", "StreamingAssetsResourceLoaderProvider"}, {"BundleDirectory", name}, {"BundleHash", VersionOf(pack)}};
    WriteFile(out / "assets" / (name + ".json"), provider.dump(1) + "\n");
}
