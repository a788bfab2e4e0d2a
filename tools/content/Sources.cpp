/*
 * Walks a content folder and sorts what it finds into the maps and lists of `Sources`. Search goes
 * down the tree with a page name and the symbols gathered so far, and hands files to Sort, which
 * picks their place by file name and parent folder. The folder "Service" at the root has a walk of
 * its own, keyed by relative path. An error inside a Try becomes a mistake and the walk goes on,
 * so one run can report many.
 */
#include "tools/content/Sources.h"
#include <cctype>
#include <functional>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>
#include "engine/content/ContentNames.h"
#include "tools/content/Symbols.h"
#include "tools/content/WholeFile.h"

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

// A folder whose name begins with "+" adds to the page above it.
std::string PageOf(const std::string& folder, const std::string& above) {
    // "hats" in "shop" gives "shop.hats", while "+sale" in "shop" stays "shop".
    if (folder.starts_with('+')) return above;
    return above.empty() ? folder : above + "." + folder;
}

class SourceFinder {
public:
    SourceFinder(Sources& found, Mistakes& mistakes) : found(found), mistakes(mistakes) {}

    // `symbols` comes by value: what a folder adds reaches its own drawings and the folders below,
    // but not its neighbours.
    void Search(const fs::path& folder, const std::string& page, Symbols symbols, bool isRoot) {
        if (fs::path file = folder / "symbols.svg"; fs::exists(file)) Try(file, [&] { symbols.Add(ReadFile(file)); });
        // The set sorts the entries, as a directory iterator has no fixed order; the order on a
        // page and the winner among equal names depend on it.
        for (const fs::path& path : std::set<fs::path>(fs::directory_iterator(folder), {})) {
            const std::string name = path.filename();
            if (name.starts_with('.')) continue;
            if (!fs::is_directory(path)) Try(path, [&] { Sort(path, page.empty() ? "top" : page, symbols); });
            else if (isRoot && name == "Service") SearchService(path, "", symbols, nullptr);
            else if (!isRoot || !engine::ContentNames::HoldsPlainFiles(name))
                Search(path, PageOf(name, page), symbols, false);
        }
    }

private:
    Sources& found;
    Mistakes& mistakes;
    std::map<std::string, std::string> places;  // by kind and name

    void Try(const std::string& place, const std::function<void()>& action) {
        try {
            action();
        } catch (const std::exception& error) {
            mistakes.push_back(place + ": " + error.what());
        }
    }

    /// `bundle` is what the files go into while the folder is one.
    void SearchService(const fs::path& folder, const std::string& prefix, Symbols symbols, ServedSource* bundle) {
        if (fs::path file = folder / "symbols.svg"; fs::exists(file)) Try(file, [&] { symbols.Add(ReadFile(file)); });
        for (const fs::path& path : std::set<fs::path>(fs::directory_iterator(folder), {})) {
            const std::string key = prefix + path.filename().string();
            Try(path, [&] {
                if (fs::is_directory(path)) {
                    // Folders inside a bundle pass the same pointer on, so their files land in it
                    // too, until another ".bundle" starts its own. Later insertions leave the
                    // pointer valid, as a std::map does not move its elements.
                    SearchService(path, key + "/", symbols, key.ends_with(".bundle") ? &found.served[key] : bundle);
                } else if (key.ends_with(".svg") && path.filename() != "symbols.svg") {
                    // "hat.svg" under "shop/" is served as "shop/hat.png". Complete runs first, so
                    // a drawing that fails leaves no entry.
                    PictureSource picture{path.stem(), path, symbols.Complete(ReadFile(path))};
                    (bundle ? *bundle : found.served[prefix + picture.name + ".png"]).pictures.push_back(picture);
                } else if (key.ends_with(".json")) {
                    // Parsed even for a bundle, which keeps only the path, so that malformed JSON
                    // is reported here.
                    std::string record = json::parse(ReadFile(path), nullptr, true, true).dump();
                    if (bundle) bundle->blueprints.push_back(path);
                    else found.served[key].record = record;
                }
            });
        }
    }

    // The first to come keeps the name; a later one throws and tells where the first is.
    void Claim(const std::string& kind, const std::string& name, const std::string& place) {
        auto [other, isNew] = places.emplace(kind + "/" + name, place);
        if (!isNew) throw std::runtime_error("another " + kind + " has this name: " + other->second);
    }

    /// Of a file that is a map from names to entries. The parser alone would keep the last of two equal names.
    void ForEntries(const fs::path& path, const std::string& kind,
                    const std::function<void(const std::string&, const json&, const std::string&)>& take) {
        auto placeOf = [&](const std::string& name) { return path.string() + ": " + name; };
        auto claim = [&](int depth, json::parse_event_t event, json& key) {
            // Depth 1 holds the names of the entries; keys deeper down are not claimed. A clash is
            // only noted, so the entry is still taken below.
            if (depth == 1 && event == json::parse_event_t::key) Try(placeOf(key), [&] { Claim(kind, key, path); });
            return true;
        };
        const json entries = json::parse(ReadFile(path), claim, true, true);
        if (!entries.is_object()) throw std::runtime_error("wants names, each with its entry");
        for (auto& [name, entry] : entries.items()) Try(placeOf(name), [&] { take(name, entry, placeOf(name)); });
    }

    void Sort(const fs::path& path, const std::string& page, const Symbols& symbols) {
        const std::string file = path.filename(), folder = path.parent_path().filename();
        auto addPicture = [&](const PictureSource& picture) {
            // An entry of icons.json arrives here even when its name was taken; the first picture
            // stays and no page lists the name again.
            if (!found.pictures.emplace(picture.name, picture).second) return;
            if (folder == "pack") found.packedPictures.push_back(picture.name);
            else if (folder != "film") found.pages[page].push_back(picture.name);
        };
        if (file.ends_with(".svg") && file != "symbols.svg") {
            Claim("picture", path.stem(), path);
            addPicture({path.stem(), path, symbols.Complete(ReadFile(path))});
        } else if (file == "icons.json") {
            ForEntries(path, "picture", [&](auto& name, const json& entry, auto& place) {
                addPicture({name, place, entry.dump(), true});
            });
        } else if (file == "sounds.json") {
            ForEntries(path, "sound", [&](auto& name, json recipe, auto& place) {
                if (!recipe.is_array()) throw std::runtime_error("a recipe is a list of sources");
                // The recipe is a copy, so the notes can replace the file name, which is relative
                // to the folder of sounds.json.
                for (json& source : recipe)
                    if (source.contains("score"))
                        source["score"] = ReadFile(path.parent_path() / source["score"].get<std::string>());
                found.sounds[name] = {place, recipe.dump()};
            });
        } else if (file == "texts.json") {
            ForEntries(path, "text", [&](auto& key, const json& languages, auto&) {
                if (!languages.contains("English")) throw std::runtime_error("it has no \"English\"");
                found.texts[key] = languages.get<std::map<std::string, std::string>>();
            });
        } else if (file.ends_with(".film.json")) {
            // Both extensions go: "intro.film.json" becomes "intro".
            Claim("film", path.stem().stem(), path);
            found.films[path.stem().stem()] = {path, ReadFile(path)};
        } else if (file.ends_with(".ogv") && folder == "pack") {
            found.packedFilms.push_back(path);
        } else if (engine::ContentNames::HoldsThings(file)) {
            // The key has no extension, so two files that differ only there clash.
            Claim("file", path.stem(), path);
            found.things[path.stem()] = path;
        }
    }
};

}

Sources::Sources(const fs::path& root, const std::string& pagePrefix, const std::vector<fs::path>& symbolFiles,
                 Mistakes& mistakes) {
    Symbols symbols;
    // Read outside any Try, so a missing or malformed file ends the constructor with an exception.
    // Added first, these yield to a symbols.svg with the same id.
    for (const fs::path& file : symbolFiles) symbols.Add(ReadFile(file));
    SourceFinder(*this, mistakes).Search(root, pagePrefix, symbols, true);
}
