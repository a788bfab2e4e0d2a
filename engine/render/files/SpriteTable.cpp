#include <algorithm>
#include <array>
#include <charconv>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <utility>
#include "engine/core/Log.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/files/PictureFile.h"
#include "engine/scene/Assets.h"

namespace engine {

/// A line of the table that the content builder writes: where a sprite lies on which page.
struct TableSprite {
    std::string texture;
    Rect rectangle;
    Vec2 pivot;
    float pixelsPerUnit;
    PictureParts opaqueParts{}, shownParts{};
};

/// Four hexadecimal digits for each row. False when they are damaged.
static bool ReadParts(const JsonValue* value, PictureParts& parts) {
    const auto* digits = value ? std::get_if<std::string>(&value->content) : nullptr;
    if (!digits || digits->size() != 4 * parts.size()) return false;
    const char* at = digits->data();
    return std::ranges::all_of(parts, [&](uint16_t& row) {
        const char* end = at + 4;
        const auto read = std::from_chars(std::exchange(at, end), end, row, 16);
        return read.ec == std::errc() && read.ptr == end;
    });
}

static std::vector<float> TableNumbers(const JsonValue* value) {
    std::vector<float> numbers;
    auto add = [&](const JsonValue& item) {
        if (auto* whole = std::get_if<int64_t>(&item.content)) numbers.push_back(static_cast<float>(*whole));
        if (auto* number = std::get_if<double>(&item.content)) numbers.push_back(static_cast<float>(*number));
    };
    if (!value) return numbers;
    if (auto* list = std::get_if<JsonValue::List>(&value->content))
        for (const JsonValue& item : *list) add(item);
    else add(*value);
    return numbers;
}

/// Nothing when it is damaged.
static std::optional<std::map<std::string, TableSprite>> ReadSpriteTable() {
    std::map<std::string, TableSprite> table;
    std::string path = Files::FindContent("pictures/sprites.json");
    if (path.empty()) return table;
    JsonValue file;
    try {
        file = Json::Read<JsonValue>(Files::ReadText(path));
        if (!file.As<JsonValue::Map>()) throw std::invalid_argument("is no map");
    } catch (const std::exception& error) {
        Log::Error(path + ": " + error.what());
        return {};
    }
    for (auto& [name, line] : *file.As<JsonValue::Map>()) {
        const JsonValue* texture = line.Find("texture");
        auto rectangle = TableNumbers(line.Find("rectangle")), pivot = TableNumbers(line.Find("pivot")),
             scale = TableNumbers(line.Find("pixelsPerUnit"));
        TableSprite sprite;
        if (!texture || !std::holds_alternative<std::string>(texture->content) || rectangle.size() != 4 ||
            pivot.size() != 2 || scale.size() != 1 || !ReadParts(line.Find("opaque"), sprite.opaqueParts) ||
            !ReadParts(line.Find("shown"), sprite.shownParts)) {
            Log::Error(path + ": the sprite \"" + name + "\" is incomplete");
            continue;
        }
        sprite.texture = std::get<std::string>(texture->content);
        sprite.rectangle = {rectangle[0], rectangle[1], rectangle[2], rectangle[3]};
        sprite.pivot = {pivot[0], pivot[1]};
        sprite.pixelsPerUnit = scale[0];
        table[name] = sprite;
    }
    return table;
}

static const std::optional<std::map<std::string, TableSprite>>& SpriteTable() {
    static const auto table = ReadSpriteTable();
    return table;
}

/// While the window opens, a worker unpacks the first few pages that content files name: the first picture on the
/// screen is likely to need them. Later on `AssetMemory` knows better.
static void ReadPageAhead(const std::string& name) {
    constexpr size_t FirstPages = 4;
    static std::mutex lock;
    static std::set<std::string> begun;
    std::lock_guard guard(lock);
    auto& table = SpriteTable();
    if (!App::isWatched || begun.size() == FirstPages || !table || !table->contains(name)) return;
    if (!begun.insert(table->at(name).texture).second) return;
    std::string path = Files::FindContent("pictures/" + table->at(name).texture + ".png");
    if (!path.empty()) PictureFile::ReadAhead(path);
}

/// One line for each page that is lost; what lies on it stays invisible.
static Ref<Texture> LoadPage(const std::string& name) {
    static std::set<std::string> lost;
    Ref<Texture> page = Assets::Load<Texture>(name);
    if (!page && lost.insert(name).second) Log::Error("The picture \"" + name + "\" is missing");
    return page;
}

static Asset* LoadSprite(const std::string& name) {
    auto& table = SpriteTable();
    if (!table) return &Assets::Create(TypeOf<Sprite>());  // any name may be one
    if (static bool isSaid = false; table->empty() && !std::exchange(isSaid, true))
        Log::Error("The content has no table of sprites");
    auto found = table->find(name);
    if (found == table->end()) return nullptr;
    const TableSprite& line = found->second;
    auto& sprite = static_cast<Sprite&>(Assets::Create(TypeOf<Sprite>()));
    sprite.CutOut(LoadPage(line.texture), line.rectangle, line.pivot, line.pixelsPerUnit);
    sprite.opaqueParts = line.opaqueParts;
    sprite.shownParts = line.shownParts;
    return &sprite;
}

static const bool hasSpriteLoader = Assets::AddLoader(TypeOf<Sprite>(), LoadSprite, ReadPageAhead);

}
