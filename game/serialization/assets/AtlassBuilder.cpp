#include "game/serialization/assets/AtlassBuilder.h"
#include <cstring>
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"

static constexpr int PagePadding = 2;  // transparent, on each side
static constexpr size_t PixelSize = 4;

Ref<Sprite> AtlassBuilder::CreateSprite(const Texture& texture, const Rect& part, const std::string& name, Vec2 pivot,
                                        float pixelsPerUnit, Vec4 border) {
    bool isInside = part.x >= 0 && part.y >= 0 && part.width >= 1 && part.height >= 1 &&
                    part.Right() <= static_cast<float>(texture.Width()) &&
                    part.Top() <= static_cast<float>(texture.Height());
    if (!isInside || texture.Format() != PixelFormat::Bytes || !texture.IsReadable()) return nullptr;
    int x = static_cast<int>(part.x), y = static_cast<int>(part.y), w = static_cast<int>(part.width),
        h = static_cast<int>(part.height);
    if (w + 2 * PagePadding > width || h + 2 * PagePadding > height) return nullptr;

    for (size_t i = 0;; ++i) {
        if (i == pages.size()) {
            pages.push_back(
                {Texture::Create("RuntimeGeneratedAtlass", width, height, PixelFormat::Bytes, false, {}),
                 {width, height},
                 std::vector<std::byte>(PixelSize * static_cast<size_t>(width) * static_cast<size_t>(height))});
            engine::AssetMemory::DestroyWithScene(*pages.back().texture);
        }
        Page& page = pages[i];
        auto place = page.packer.Insert(w + 2 * PagePadding, h + 2 * PagePadding);
        if (!place) continue;
        int left = place->x + PagePadding, bottom = place->y + PagePadding;
        for (int row = 0; row < h; ++row)
            std::memcpy(&page.pixels[PixelSize * static_cast<size_t>((bottom + row) * width + left)],
                        &texture.Bytes()[PixelSize * static_cast<size_t>((y + row) * texture.Width() + x)],
                        PixelSize * static_cast<size_t>(w));
        Sprite* sprite = Sprite::Create(page.texture,
                                        {static_cast<float>(left), static_cast<float>(bottom), part.width, part.height},
                                        pivot, pixelsPerUnit);
        sprite->name = name;
        sprite->border = border;
        return sprite;
    }
}

void AtlassBuilder::Complete() {
    for (Page& page : pages) {
        if (!page.texture) continue;
        page.texture->SetPixels(width, height, PixelFormat::Bytes, false, std::move(page.pixels));
        page.texture->DropPixels();
    }
    pages.clear();
}
