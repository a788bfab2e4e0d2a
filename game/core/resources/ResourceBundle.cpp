#include "game/core/resources/ResourceBundle.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/film/VideoClip.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/files/Png.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/tasks/OnWorker.h"

namespace {
constexpr size_t LongestHead = 1 << 24;
constexpr int LongestPackedSide = 4096;  // what every phone can show

std::string ReadFirstLine(FileStream& file) {
    std::string line;
    std::array<std::byte, 4096> part;
    while (int count = file.Read(part)) {
        std::string_view text(reinterpret_cast<const char*>(part.data()), static_cast<size_t>(count));
        size_t end = text.find('\n');
        line += text.substr(0, end);
        if (end != text.npos) return line;
        if (line.size() > LongestHead) break;
    }
    throw std::runtime_error("no resource bundle");
}

int64_t BytesOf(const ResourceBundle::Entry& entry) { return int64_t(4) * entry.width * entry.height; }
}

ResourceBundle::ResourceBundle(const std::string& path) : path(path), file(path, FileMode::Read) {
    try {
        std::string line = ReadFirstLine(file);
        start = static_cast<int64_t>(line.size()) + 1;
        head = Json::Read<Head>(line);
        for (const Entry& entry : head.sprites) Check(entry);
        for (const Entry& entry : head.films) Check(entry);
        for (const Entry& entry : head.blueprints) Check(entry);
    } catch (const std::exception& error) {
        throw std::runtime_error(path + " is damaged: " + error.what());
    }
}

void ResourceBundle::Check(const Entry& entry) const {
    int64_t size = file.Length() - start;
    if (entry.offset < 0 || entry.length < 0 || entry.length > size || entry.offset > size - entry.length)
        throw std::runtime_error("it ends before " + entry.name);
    if (std::min(entry.width, entry.height) < 0 || std::max(entry.width, entry.height) > LongestPackedSide)
        throw std::runtime_error(entry.name + " has an impossible size");
}

Task<std::shared_ptr<ResourceBundle>> ResourceBundle::LoadAsync(const std::string& path) {
    auto load = [path] { return std::make_shared<ResourceBundle>(path); };
    return OnWorker(load);
}

Task<> ResourceBundle::RecompressAsync(const std::string& source, const std::string& target) {
    auto recompress = [source, target] {
        ResourceBundle bundle(source);
        Head head{false, bundle.head.sprites, bundle.head.films, bundle.head.blueprints};
        int64_t end = 0;
        for (Entry& entry : head.sprites) {
            entry.offset = end;
            end += entry.length = BytesOf(entry);
        }
        for (Entry& entry : head.films) entry.offset = std::exchange(end, end + entry.length);
        for (Entry& entry : head.blueprints) entry.offset = std::exchange(end, end + entry.length);
        Files::Replace(target, [&](FileStream& file) {
            std::string line = Json::Write(head) + "\n";
            file.Write(std::as_bytes(std::span(line)));
            for (const Entry& entry : bundle.head.sprites) file.Write(bundle.Pixels(entry));
            for (const Entry& entry : bundle.head.films) file.Write(bundle.Read(entry));
            for (const Entry& entry : bundle.head.blueprints) file.Write(bundle.Read(entry));
        });
    };
    return OnWorker(recompress);
}

Bytes ResourceBundle::Read(const Entry& entry) {
    Bytes bytes(static_cast<size_t>(entry.length));
    file.Seek(start + entry.offset);
    for (size_t filled = 0; filled < bytes.size();) {
        int count = file.Read(std::span(bytes).subspan(filled));
        if (!count) throw std::runtime_error(path + " ends before " + entry.name);
        filled += static_cast<size_t>(count);
    }
    return bytes;
}

Bytes ResourceBundle::Pixels(const Entry& entry) {
    Bytes bytes = Read(entry);
    if (head.isPacked) {
        Png::Pixels size = Png::ReadSize(bytes);
        if (size.width != entry.width || size.height != entry.height)
            throw std::runtime_error(path + ": " + entry.name + " has another size");
        bytes = Png::Read(bytes).bytes;
    }
    if (entry.width <= 0 || entry.height <= 0 || static_cast<int64_t>(bytes.size()) != BytesOf(entry))
        throw std::runtime_error(path + ": " + entry.name + " is no picture");
    return bytes;
}

Ref<Object> ResourceBundle::LoadSprite(const Entry& entry) {
    Texture* texture = Texture::Create(entry.name, entry.width, entry.height, PixelFormat::Bytes, false, Pixels(entry));
    Rect whole{0, 0, static_cast<float>(entry.width), static_cast<float>(entry.height)};
    Sprite* sprite = Sprite::Create(texture, whole, entry.pivot, entry.pixelsPerUnit);
    sprite->name = entry.name;
    engine::AssetMemory::DestroyWhenUnused(*texture);
    engine::AssetMemory::DestroyWhenUnused(*sprite);
    return sprite;
}

Ref<Object> ResourceBundle::Load(const std::string& name, const Type& type) {
    bool isFilm = &type == &TypeOf<VideoClip>();
    if (!isFilm && &type != &TypeOf<Sprite>()) return nullptr;
    const std::vector<Entry>& entries = isFilm ? head.films : head.sprites;
    auto entry = std::ranges::find(entries, name, &Entry::name);
    if (entry == entries.end()) return nullptr;
    Ref<Object>& object = loaded[&*entry];
    if (!object) object = isFilm ? Ref<Object>(VideoClip::FromFile(name, Read(*entry))) : LoadSprite(*entry);
    return object;
}

void ResourceBundle::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "ResourceBundle+Entry");
    type.Field("name", &Entry::name);
    type.Field("offset", &Entry::offset);
    type.Field("length", &Entry::length);
    type.Field("width", &Entry::width);
    type.Field("height", &Entry::height);
    type.Field("pivot", &Entry::pivot);
    type.Field("pixelsPerUnit", &Entry::pixelsPerUnit);
}
template struct Registered<ResourceBundle::Entry>;

void ResourceBundle::Head::Describe(TypeBuilder<Head>& type) {
    type.Name("Game", "ResourceBundle+Head");
    type.Field("isPacked", &Head::isPacked);
    type.Field("sprites", &Head::sprites);
    type.Field("films", &Head::films);
    type.Field("blueprints", &Head::blueprints);
}
template struct Registered<ResourceBundle::Head>;
