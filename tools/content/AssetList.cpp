#include "tools/content/AssetList.h"
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include "tools/content/Hash.h"
#include "tools/content/WholeFile.h"

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

/// Whoever has one of these may leave for another game.
const std::set<std::string> Travellers{"ZDShareItem", "ZDECharacterController"};

json ReadJson(const fs::path& path) { return json::parse(ReadFile(path), nullptr, true, true); }

/// Scenes, rooms, blueprints and data, by name.
std::map<std::string, json> ReadThings(const std::string& content, const std::string& built) {
    std::map<std::string, json> things;
    for (const std::string& folder : {content + "/scenes", content + "/rooms", content + "/blueprints",
                                      content + "/assets", content + "/machines", built + "/assets"})
        for (auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".json" || entry.path().stem() == "ResourcesContainer") continue;
            try {
                things[entry.path().stem()] = ReadJson(entry.path());
            } catch (const json::exception&) {
                // the game's own check reports it, with its line
            }
        }
    return things;
}

class Travel {
public:
    explicit Travel(const std::map<std::string, json>& files) : files(files) {
        for (auto& [name, file] : files) Search(file);
    }

    std::set<std::string> names;  // of all that travellers consist of

private:
    const std::map<std::string, json>& files;

    bool IsTraveller(const json& node) const {
        for (const json& component : node.value("components", json::array()))
            if (Travellers.contains(component.value("type", ""))) return true;
        auto used = files.find(node.value("blueprint", ""));
        return used != files.end() && used->second.is_object() && IsTraveller(used->second);
    }

    void Search(const json& node) {
        if (node.is_object() && IsTraveller(node)) return Take(node);
        if (node.is_structured())
            for (const json& inner : node) Search(inner);
    }

    void Take(const json& node) {
        if (node.is_structured())
            for (const json& inner : node) Take(inner);
        if (!node.is_string() || !names.insert(node.get<std::string>()).second) return;
        auto used = files.find(node.get<std::string>());
        if (used != files.end()) Take(used->second);
    }
};

}

void ListAssets(const std::string& content, const std::string& built, std::vector<std::string>& mistakes) {
    const std::map<std::string, json> things = ReadThings(content, built);
    Travel travel(things);

    std::map<int32_t, std::string> known;
    json entries = json::array();
    auto add = [&](const char* type, const std::string& name, const json& what, bool travels) {
        std::string text = std::string(type) + "/" + name + "/" + what.dump();
        auto hash = static_cast<int32_t>(HashOf<char>(text));
        if (hash == 0) hash = 1;  // 0 is none
        auto [other, isNew] = known.emplace(hash, name);
        if (!isNew)
            mistakes.push_back("\"" + name + "\" and \"" + other->second + "\" have the same hash: rename one of them");
        json entry = json::object({{"Type", type}, {"Asset", name}, {"Hash", hash}});
        if (travels) entry["Travels"] = true;
        entries.push_back(entry);
    };
    json sprites = ReadJson(built + "/pictures/sprites.json"), sounds = ReadJson(built + "/sounds/made.json");
    std::map<std::string, json> pages;
    for (auto& [name, sprite] : sprites.items()) {
        json look = json::array({sprite.at("hash"), sprite.at("pivot"), sprite.at("pixelsPerUnit")});
        add("Sprite", name, look, false);
        if (travel.names.contains(name)) add("Texture", name, look, true);  // cut out of its page
        pages[sprite.at("texture")].push_back(sprite);
    }
    for (auto& [name, page] : pages) add("Texture", name, page, false);
    for (auto& [name, recipe] : sounds.items()) add("AudioClip", name, recipe, travel.names.contains(name));
    for (auto& [name, file] : things)
        if (file.is_object())
            add(file.contains("type") || file.contains("states") ? "Asset" : "SceneObject", name, file, false);
    json films;  // one text for all: they are few
    for (auto& entry : fs::directory_iterator(content + "/videos"))
        if (entry.path().extension() == ".json") films[entry.path().stem()] = ReadJson(entry.path());
    for (const fs::path& film : std::set<fs::path>(fs::directory_iterator(built + "/videos"), {}))
        if (film.extension() == ".ogv") add("VideoClip", film.stem(), films, false);

    std::ostringstream list;
    list << "{\"type\": \"DiruDorirurozu.ResourcesContainer\", \"Entries\": [\n";
    for (const json& entry : entries) list << entry << (&entry == &entries.back() ? "\n]}\n" : ",\n");
    WriteFile(built + "/assets/ResourcesContainer.json", list.str());
}
