#include <map>
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Json.h"
#include "engine/render/PictureFile.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"

namespace engine {

/// A line of the table that the content builder writes: where a sprite lies on which page.
struct TableSprite {
    std::string texture;
    Rect rectangle;
    Vec2 pivot;
    float pixelsPerUnit;
};

static std::vector<float> TableNumbers(const JsonValue* value) {
    std::vector<float> numbers;
    auto add = [&](const JsonValue& item) {
        if (auto* whole = std::get_if<int64_t>(&item.content)) numbers.push_back(static_cast<float>(*whole));
        if (auto* number = std::get_if<double>(&item.content)) numbers.push_back(static_cast<float>(*number));
    };
    if (!value) return numbers;
    if (auto* list = std::get_if<JsonValue::List>(&value->content)) for (const JsonValue& item : *list) add(item);
    else add(*value);
    return numbers;
}

static std::map<std::string, TableSprite> ReadSpriteTable() {
    std::map<std::string, TableSprite> table;
    std::string path = Files::FindContent("pictures/sprites.json");
    if (path.empty()) {
        Log::Error("The content has no table of sprites");
        return table;
    }
    JsonValue file = Json::Read<JsonValue>(Files::ReadText(path));
    auto* lines = std::get_if<JsonValue::Map>(&file.content);
    if (!lines) return table;
    for (auto& [name, line] : *lines) {
        const JsonValue* texture = line.Find("texture");
        auto rectangle = TableNumbers(line.Find("rectangle")), pivot = TableNumbers(line.Find("pivot")), scale = TableNumbers(line.Find("pixelsPerUnit"));
        if (!texture || !std::holds_alternative<std::string>(texture->content) || rectangle.size() != 4 || pivot.size() != 2 || scale.size() != 1)
            Log::Error(path + ": the sprite \"" + name + "\" is incomplete");
        else
            table[name] = {std::get<std::string>(texture->content), {rectangle[0], rectangle[1], rectangle[2], rectangle[3]}, {pivot[0], pivot[1]}, scale[0]};
    }
    return table;
}

static const TableSprite* FindInTable(const std::string& name) {
    static const std::map<std::string, TableSprite> table = ReadSpriteTable();
    auto found = table.find(name);
    return found == table.end() ? nullptr : &found->second;
}

static void ReadPageAhead(const std::string& name) {
    const TableSprite* line = FindInTable(name);
    std::string path = line ? Files::FindContent("pictures/" + line->texture + ".png") : "";
    if (!path.empty()) PictureFile::ReadAhead(path);
}

static Asset* LoadSprite(const std::string& name) {
    const TableSprite* found = FindInTable(name);
    if (!found) return nullptr;
    const TableSprite& line = *found;
    auto& sprite = static_cast<Sprite&>(Assets::Create(TypeOf<Sprite>()));
    sprite.texture = Assets::Load<Texture>(line.texture);
    sprite.rectangle = line.rectangle;
    sprite.pivot = line.pivot;
    sprite.pixelsPerUnit = line.pixelsPerUnit;
    return &sprite;
}

static const bool hasSpriteLoader = Assets::AddLoader(TypeOf<Sprite>(), LoadSprite, ReadPageAhead);

}
