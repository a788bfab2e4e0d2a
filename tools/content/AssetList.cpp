#include "tools/content/AssetList.h"
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include "tools/content/Hash.h"

using nlohmann::json;

namespace {

/// Whoever has one of these may leave for another game.
const std::set<std::string> Travellers{"ZDShareItem", "ZDECharacterController"};

class Travel {
public:
    explicit Travel(const AssetList::Table& files) : files(files) {
        for (auto& [name, file] : files) Search(*file);
    }

    std::set<std::string> names;  // of all that travellers consist of

private:
    const AssetList::Table& files;

    static std::string TextAt(const json& node, const char* key) {
        const auto found = node.find(key);
        return found != node.end() && found->is_string() ? found->get<std::string>() : "";
    }

    bool IsTraveller(const json& node, int depth = 0) const {
        constexpr int DeepestBlueprint = 32;  // one that is built on itself is left to the game's check
        if (const auto components = node.find("components"); components != node.end())
            for (const json& component : *components) {
                const std::string type = TextAt(component, "type");
                if (Travellers.contains(type.substr(type.rfind('.') + 1))) return true;
            }
        const auto used = files.find(TextAt(node, "blueprint"));
        return used != files.end() && depth < DeepestBlueprint && IsTraveller(*used->second, depth + 1);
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
        if (used != files.end()) Take(*used->second);
    }
};

}

std::string AssetList::Text(Mistakes& mistakes) const {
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
    std::map<std::string, json> pages;
    std::map<std::string, std::map<std::string, json>> travellingByPage;
    for (auto& [name, sprite] : sprites) {
        json look = json::array({sprite->at("hash"), sprite->at("pivot"), sprite->at("pixelsPerUnit")});
        add("Sprite", name, look, false);
        if (travel.names.contains(name)) travellingByPage[sprite->at("texture")][name] = look;
        pages[sprite->at("texture")].push_back(*sprite);
    }
    // The game cuts these out of their pages in this order, and keeps only one page unpacked while it does.
    for (auto& [page, looks] : travellingByPage)
        for (auto& [name, look] : looks) add("Texture", name, look, true);
    for (auto& [name, page] : pages) add("Texture", name, page, false);
    for (auto& [name, recipe] : sounds) add("AudioClip", name, *recipe, travel.names.contains(name));
    for (auto& [name, file] : things)
        if (file->is_object())
            add(file->contains("type") || file->contains("states") ? "Asset" : "SceneObject", name, *file, false);
    for (auto& [name, film] : films) add("VideoClip", name, *film, false);

    std::ostringstream list;
    list << "{\"type\": \"DiruDorirurozu.ResourcesContainer\", \"Entries\": [\n";
    for (const json& entry : entries) list << entry << (&entry == &entries.back() ? "\n]}\n" : ",\n");
    return list.str();
}
