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
/// These stay where they are, but put pictures of their own on a doll.
const std::set<std::string> Dressers{"ZDCFairyWings"};

constexpr int DeepestBlueprint = 32;  // one that is built on itself is left to the game's check

std::string TextAt(const json& node, const char* key) {
    const auto found = node.find(key);
    return found != node.end() && found->is_string() ? found->get<std::string>() : "";
}

/// The object, then the blueprint it is built on, then that one's.
std::vector<const json*> WithBlueprints(const json& node, const AssetList::Table& files) {
    std::vector<const json*> chain{&node};
    while (chain.size() < DeepestBlueprint) {
        const auto used = files.find(TextAt(*chain.back(), "blueprint"));
        if (used == files.end()) break;
        chain.push_back(used->second.get());
    }
    return chain;
}

/// For `"if": "$travels"`: false where the nearest value of that parameter is. Formulas count as true.
bool IsWanted(const json& component, const std::vector<const json*>& chain) {
    const std::string condition = TextAt(component, "if");
    if (!condition.starts_with('$')) return true;
    const std::string name = condition.substr(1);
    for (const json* level : chain) {
        if (level->contains(name)) return level->at(name) != false;
        const auto defaults = level->find("parameters");
        if (defaults != level->end() && defaults->contains(name)) return defaults->at(name) != false;
    }
    return true;
}

/// The classes may be written with or without their namespace.
bool HasComponent(const json& node, const std::set<std::string>& classes, const AssetList::Table& files) {
    const auto chain = WithBlueprints(node, files);
    for (const json* level : chain) {
        if (!level->contains("components")) continue;
        for (const json& component : level->at("components")) {
            const std::string type = TextAt(component, "type");
            if (classes.contains(type.substr(type.rfind('.') + 1)) && IsWanted(component, chain)) return true;
        }
    }
    return false;
}

/// The paths of the objects inside those blueprints that fields refer to: code may keep any of them in a saved field.
class BlueprintParts {
public:
    explicit BlueprintParts(const AssetList::Table& files) : files(files) {
        for (auto& [name, file] : files) Search(*file);
    }

    std::set<std::string> paths;

private:
    const AssetList::Table& files;
    std::set<std::string> listed;

    void Search(const json& node) {
        if (node.is_structured())
            for (auto& member : node.items())
                if (member.key() != "blueprint" && member.key() != "name") Search(member.value());
        const auto file = node.is_string() ? files.find(node.get<std::string>()) : files.end();
        if (file != files.end() && listed.insert(file->first).second && !HasComponent(*file->second, {"ZDRoom"}, files))
            AddChildren(*file->second, file->first, 0);
    }

    std::string NameOf(const json& node) const {
        for (const json* level : WithBlueprints(node, files))
            if (level->contains("name")) return TextAt(*level, "name");
        return "";
    }

    void AddChildren(const json& node, const std::string& path, int depth) {
        for (const json* level : WithBlueprints(node, files)) {
            if (!level->contains("children") || depth == DeepestBlueprint) continue;
            for (const json& child : level->at("children")) {
                const std::string childPath = path + "/" + NameOf(child);
                if (paths.insert(childPath).second) AddChildren(child, childPath, depth + 1);
            }
        }
    }
};

class Travel {
public:
    explicit Travel(const AssetList::Table& files) : files(files) {
        for (auto& [name, file] : files) Search(*file);
    }

    std::set<std::string> names;  // of all that travellers consist of

private:
    const AssetList::Table& files;

    void Search(const json& node) {
        if (node.is_object() && (HasComponent(node, Travellers, files) || Dressers.contains(TextAt(node, "type"))))
            return Take(node);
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
        json& page = pages[sprite->at("texture")];
        page.push_back(*sprite);
        for (const char* follows : {"opaque", "shown"}) page.back().erase(follows);  // saves know a page by its hash
    }
    // The game cuts these out of their pages in this order, and keeps only one page unpacked while it does.
    for (auto& [page, looks] : travellingByPage)
        for (auto& [name, look] : looks) add("Texture", name, look, true);
    for (auto& [name, page] : pages) add("Texture", name, page, false);
    for (auto& [name, recipe] : sounds) add("AudioClip", name, *recipe, travel.names.contains(name));
    for (auto& [name, file] : things)
        if (file->is_object())
            add(file->contains("type") || file->contains("states") ? "Asset" : "SceneObject", name, *file, false);
    const BlueprintParts parts(things);
    for (const std::string& path : parts.paths) add("SceneObject", path, nullptr, false);
    for (auto& [name, film] : films) add("VideoClip", name, *film, false);

    std::ostringstream list;
    list << "{\"type\": \"DiruDorirurozu.ResourcesContainer\", \"Entries\": [\n";
    for (const json& entry : entries) list << entry << (&entry == &entries.back() ? "\n]}\n" : ",\n");
    return list.str();
}
