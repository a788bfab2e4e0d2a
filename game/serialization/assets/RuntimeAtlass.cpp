#include "game/serialization/assets/RuntimeAtlass.h"
#include <cstring>
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"

static constexpr size_t PixelSize = 4;

RuntimeAtlass::RuntimeAtlass(int width, int height)
    : _width(width), _height(height),
      _atlasTexture(Texture::Create("RuntimeGeneratedAtlass", width, height, PixelFormat::Bytes, false, {})),
      _packer(width, height), _pixels(PixelSize * static_cast<size_t>(width) * static_cast<size_t>(height)) {
    engine::AssetMemory::DestroyWithScene(*_atlasTexture);
}

Ref<Sprite> RuntimeAtlass::TryAddToAtlass(const Texture& texture, const Rect& part, const std::string& name, Vec2 pivot,
                                          float pixelsPerUnit, Vec4 border) {
    if (_pixels.empty()) return nullptr;  // they are shown already
    int x = static_cast<int>(part.x), y = static_cast<int>(part.y), w = static_cast<int>(part.width),
        h = static_cast<int>(part.height);
    auto place = _packer.Insert(w + DoublePadding, h + DoublePadding);
    if (!place) return nullptr;
    int left = place->x + Padding, bottom = place->y + Padding;
    for (int row = 0; row < h; ++row)
        std::memcpy(&_pixels[PixelSize * static_cast<size_t>((bottom + row) * _width + left)],
                    &texture.Bytes()[PixelSize * static_cast<size_t>((y + row) * texture.Width() + x)],
                    PixelSize * static_cast<size_t>(w));
    Sprite* sprite =
        Sprite::Create(_atlasTexture, {static_cast<float>(left), static_cast<float>(bottom), part.width, part.height},
                       pivot, pixelsPerUnit);
    sprite->name = name;
    sprite->border = border;
    sprite->FindParts(texture, part);
    return sprite;
}

void RuntimeAtlass::Apply() {
    if (!_atlasTexture) return;
    _atlasTexture->SetPixels(_width, _height, PixelFormat::Bytes, false, std::move(_pixels));
    _atlasTexture->DropPixels();
}
