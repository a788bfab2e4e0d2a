#include "game/runtime/ResourceBundle.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/Json.h"
#include "engine/render/Png.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/OnWorker.h"

namespace {
constexpr size_t LongestHead = 1 << 24;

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
        int64_t size = file.Length() - start;
        for (const Entry& entry : head.sprites)
            if (entry.offset < 0 || entry.length < 0 || entry.length > size || entry.offset > size - entry.length ||
                entry.width <= 0 || entry.height <= 0 || (!head.isPacked && entry.length != BytesOf(entry)))
                throw std::runtime_error("it ends before " + entry.name);
    } catch (const std::exception& error) {
        throw std::runtime_error(path + " is damaged: " + error.what());
    }
}

Task<std::shared_ptr<ResourceBundle>> ResourceBundle::LoadAsync(const std::string& path) {
    auto load = [path] { return std::make_shared<ResourceBundle>(path); };
    return OnWorker(load);
}

Task<> ResourceBundle::RecompressAsync(const std::string& source, const std::string& target) {
    auto recompress = [source, target] {
        ResourceBundle bundle(source);
        Head head{false, bundle.head.sprites};
        int64_t end = 0;
        for (Entry& entry : head.sprites) {
            entry.offset = end;
            end += entry.length = BytesOf(entry);
        }
        Files::Replace(target, [&](FileStream& file) {
            std::string line = Json::Write(head) + "\n";
            file.Write(std::as_bytes(std::span(line)));
            for (const Entry& entry : bundle.head.sprites) file.Write(bundle.Pixels(entry));
        });
    };
    return OnWorker(recompress);
}

std::vector<std::byte> ResourceBundle::Pixels(const Entry& entry) {
    std::vector<std::byte> bytes(static_cast<size_t>(entry.length));
    file.Seek(start + entry.offset);
    for (size_t filled = 0; filled < bytes.size();) {
        int count = file.Read(std::span(bytes).subspan(filled));
        if (!count) throw std::runtime_error(path + " ends before " + entry.name);
        filled += static_cast<size_t>(count);
    }
    if (!head.isPacked) return bytes;
    Png::Pixels picture = Png::Read(bytes);
    if (picture.width != entry.width || picture.height != entry.height) throw std::runtime_error(path + ": " + entry.name + " has another size");
    return std::move(picture.bytes);
}

Ref<Object> ResourceBundle::Load(const std::string& name, const Type& type) {
    auto entry = std::ranges::find(head.sprites, name, &Entry::name);
    if (entry == head.sprites.end() || !TypeOf<Sprite>().Is(type)) return nullptr;
    Ref<Object>& sprite = loaded[name];
    if (!sprite) {
        Texture* texture = Texture::Create(name, entry->width, entry->height, PixelFormat::Bytes, false, Pixels(*entry));
        Rect whole{0, 0, static_cast<float>(entry->width), static_cast<float>(entry->height)};
        sprite = Sprite::Create(texture, whole, entry->pivot, entry->pixelsPerUnit);
        As<Sprite>(sprite)->name = name;
    }
    return sprite;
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
}
template struct Registered<ResourceBundle::Head>;
