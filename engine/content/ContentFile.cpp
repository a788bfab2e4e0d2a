#include "engine/content/ContentFile.h"
#include <algorithm>
#include <atomic>
#include <map>
#include <mutex>
#include <set>
#include "engine/content/ContentBuild.h"
#include "engine/content/ContentBuilder.h"
#include "engine/content/ContentNames.h"
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "engine/device/json/JsonText.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Stages.h"

namespace engine {

namespace {
/// Where each content file lies and what has been read, for the main thread and the workers.
struct ContentIndex {
    std::mutex mutex;
    std::vector<std::string> folders;  // the index belongs to these
    std::map<std::string, std::string, std::less<>> paths;
    std::map<std::string, std::shared_ptr<const ContentFile>> read;
    std::set<std::string> reported;  // a mistake in a blueprint comes up at each use of it

    static ContentIndex& Get() {
        static auto& index = *new ContentIndex;
        if (std::lock_guard lock(index.mutex); index.folders != Files::ContentFolders()) index.Fill();
        return index;
    }

    void Fill() {
        folders = Files::ContentFolders();
        paths.clear();
        read.clear();
        reported.clear();
        for (const std::string& folder : folders) paths.merge(FilesIn(folder));  // earlier folders win
    }

    static std::map<std::string, std::string, std::less<>> FilesIn(const std::string& folder) {
        std::map<std::string, std::string, std::less<>> found;
        if (!Files::FolderExists(folder)) return found;
        for (const std::string& path : Files::ListFiles(folder, true)) {
            const std::string below = path.substr(path.find_first_not_of('/', folder.size()));
            const std::string file = below.substr(below.rfind('/') + 1);
            // The content builder passes this folder over, so that nothing of it is in what players get.
            const bool isTool = App::isDevelopment && below.starts_with("Development/");
            const bool isPlain = below != file && ContentNames::HoldsPlainFiles(below) && !isTool;
            if (!ContentNames::HoldsThings(file) || isPlain) continue;
            auto [other, isNew] = found.emplace(file.substr(0, file.rfind('.')), path);
            if (!isNew) Log::Error("Two content files of one name: " + other->second + " and " + path);
        }
        return found;
    }
};

/// Of those blueprints that the file uses. Pictures that it names are read ahead.
void CollectBlueprints(const JsonValue& value, std::vector<std::string>& names) {
    if (auto* text = value.As<std::string>()) {
        Assets::ReadAhead(*text);
    } else if (auto* list = value.As<JsonValue::List>()) {
        for (const JsonValue& element : *list) CollectBlueprints(element, names);
    } else if (auto* map = value.As<JsonValue::Map>()) {
        for (auto& [name, member] : *map) {
            if (auto* text = member.As<std::string>(); text && name == "blueprint") names.push_back(*text);
            CollectBlueprints(member, names);
        }
    }
}

void ReportDoubles(const ContentFile& file, const JsonValue& value) {
    if (auto* list = value.As<JsonValue::List>()) {
        for (const JsonValue& element : *list) ReportDoubles(file, element);
    } else if (auto* map = value.As<JsonValue::Map>()) {
        std::set<std::string_view> seen;
        for (auto& [name, member] : *map) {
            if (!seen.insert(name).second) file.Report(member, "stands here twice");
            ReportDoubles(file, member);
        }
    }
}

void NumberValues(JsonValue& value) {
    static std::atomic<int> last;
    value.serial = ++last;
    if (auto* list = std::get_if<JsonValue::List>(&value.content))
        for (JsonValue& element : *list) NumberValues(element);
    if (auto* map = std::get_if<JsonValue::Map>(&value.content))
        for (auto& [name, member] : *map) NumberValues(member);
}

/// Where a value stands: "/3/components/0/partner".
bool FindPlace(const JsonValue& in, const JsonValue& value, std::string& place) {
    if (in.serial == value.serial) return true;
    auto below = [&](const JsonValue& next, const std::string& name) {
        size_t length = place.size();
        place += "/" + name;
        if (FindPlace(next, value, place)) return true;
        place.resize(length);
        return false;
    };
    if (auto* list = in.As<JsonValue::List>()) {
        for (size_t i = 0; i < list->size(); ++i)
            if (below((*list)[i], std::to_string(i))) return true;
    } else if (auto* map = in.As<JsonValue::Map>()) {
        for (auto& [name, member] : *map)
            if (below(member, name)) return true;
    }
    return false;
}
}

std::shared_ptr<const ContentFile> ContentFile::Read(const std::string& name) {
    ContentIndex& index = ContentIndex::Get();
    auto file = std::make_shared<ContentFile>();
    {
        std::lock_guard lock(index.mutex);
        if (auto known = index.read.find(name); known != index.read.end()) return known->second;
        auto path = index.paths.find(name);
        if (path == index.paths.end()) throw FileError("there is no content file " + name);
        file->path = path->second;
    }
    file->name = name;
    file->text = Files::ReadText(file->path);
    file->fingerprint = std::hash<std::string>()(file->text);
    try {
        file->root = Json::Parse(file->text);
    } catch (const JsonError& error) {
        throw JsonError(error, file->path);
    }
    NumberValues(file->root);
    {
        std::lock_guard lock(index.mutex);
        auto [known, isNew] = index.read.emplace(name, file);
        if (!isNew) return known->second;  // another thread was faster
    }
    ReportDoubles(*file, file->root);

    std::vector<std::string> blueprints;
    CollectBlueprints(file->root, blueprints);
    for (const std::string& used : blueprints) {
        try {
            Read(used);
        } catch (const std::runtime_error&) {
            // reported where it is used
        }
    }
    return file;
}

std::shared_ptr<const ContentFile> ContentFile::FromOutside(const std::string& name, std::string text) {
    auto file = std::make_shared<ContentFile>();
    file->name = file->path = name;
    file->root = Json::Parse(text);
    file->text = std::move(text);
    file->isFromOutside = true;
    ReportDoubles(*file, file->root);
    return file;
}

bool ContentFile::Exists(const std::string& name) {
    ContentIndex& index = ContentIndex::Get();
    std::lock_guard lock(index.mutex);
    return index.paths.contains(name);
}

std::vector<std::string> ContentFile::Names() {
    ContentIndex& index = ContentIndex::Get();
    std::lock_guard lock(index.mutex);
    std::vector<std::string> names;
    const std::string stage = Stages::Folder();
    for (auto& [name, path] : index.paths)
        if (stage.empty() || path.starts_with(stage + "/")) names.push_back(name);
    return names;
}

const std::vector<std::string>& ContentFile::SceneNames() {
    static std::vector<std::string> folders, names;
    if (folders == Files::ContentFolders()) return names;
    folders = Files::ContentFolders();
    names.clear();
    std::string path = Files::FindContent("scenes.json");
    if (path.empty()) throw FileError("the content has no scenes.json");
    for (const std::string& file : Json::Read<std::vector<std::string>>(Files::ReadText(path))) {
        size_t start = file.rfind('/') + 1;
        names.push_back(file.substr(start, file.rfind('.') - start));
    }
    return names;
}

ContentFile::Kind ContentFile::GetKind() const {
    return root.As<JsonValue::List>()                 ? Kind::Scene
           : root.Find("type") || root.Find("states") ? Kind::Asset
                                                      : Kind::Blueprint;
}

std::vector<SceneObject*> ContentFile::Build(size_t* fingerprint) const {
    auto build = std::make_shared<ContentBuild>(*this);
    ContentBuilder builder(build);
    std::vector<SceneObject*> roots = builder.Create();
    builder.Fill();
    if (fingerprint) *fingerprint = build->fingerprint * 31 + Fingerprint();
    return roots;
}

void ContentFile::Report(const JsonValue& where, const std::string& mistake) const {
    if (isFromOutside) throw std::runtime_error(mistake);
    std::string location = path;
    {
        ContentIndex& index = ContentIndex::Get();
        std::lock_guard lock(index.mutex);
        if (!FindLocation(where, location))
            for (auto& [name, other] : index.read)
                if (other->FindLocation(where, location)) break;
        if (!index.reported.insert(location + mistake).second) return;
    }
    Log::Error(location + ": " + mistake);
}

bool ContentFile::FindLocation(const JsonValue& value, std::string& location) const {
    std::string place;
    if (!FindPlace(root, value, place)) return false;
    location = path + ":" + std::to_string(Json::PositionOf(text, value.offset).line) + " " + place;
    return true;
}

}
