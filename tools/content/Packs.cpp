#include "tools/content/Packs.h"
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>
#include "tools/content/WholeFile.h"

std::string VersionOf(const std::string& content) {
    uint64_t hash = 0xcbf29ce484222325;
    for (unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

std::string PackOf(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
                   const std::vector<std::filesystem::path>& blueprintFiles) {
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
    auto append = [&](const std::vector<std::filesystem::path>& files) {
        nlohmann::ordered_json entries = nlohmann::json::array();
        for (const std::filesystem::path& path : files) {
            std::string content = ReadFile(path);
            entries.push_back({{"name", path.stem().string()}, {"offset", data.size()}, {"length", content.size()}});
            data += content;
        }
        return entries;
    };
    nlohmann::ordered_json head{{"isPacked", true}, {"sprites", sprites}, {"films", append(filmFiles)}};
    if (!blueprintFiles.empty()) head["blueprints"] = append(blueprintFiles);
    return head.dump() + "\n" + data;
}

void WritePack(const std::vector<Picture>& pictures, const std::vector<std::filesystem::path>& filmFiles,
               const std::filesystem::path& out) {
    const std::string name = "RuntimeResources", pack = PackOf(pictures, filmFiles, {});
    WriteFile(out / name / "bundlefile", pack);
    nlohmann::ordered_json provider{
        {"type", "StreamingAssetsResourceLoaderProvider"}, {"BundleDirectory", name}, {"BundleHash", VersionOf(pack)}};
    WriteFile(out / "assets" / (name + ".json"), provider.dump(1) + "\n");
}
