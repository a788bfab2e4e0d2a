#include "game/serialization/assets/AtlassBuilder.h"
#include "engine/render/Texture.h"

Ref<Sprite> AtlassBuilder::CreateSprite(const Texture& texture, const Rect& part, const std::string& name, Vec2 pivot,
                                        float pixelsPerUnit, Vec4 border) {
    bool fits = part.width + RuntimeAtlass::DoublePadding <= static_cast<float>(width) &&
                part.height + RuntimeAtlass::DoublePadding <= static_cast<float>(height);
    if (!texture.Holds(part) || !fits || texture.Format() != PixelFormat::Bytes || !texture.IsReadable())
        return nullptr;
    for (size_t i = 0;; ++i) {
        if (i == pages.size()) pages.emplace_back(width, height);
        if (auto sprite = pages[i].TryAddToAtlass(texture, part, name, pivot, pixelsPerUnit, border)) return sprite;
    }
}

void AtlassBuilder::Complete() {
    for (RuntimeAtlass& page : pages) page.Apply();
    pages.clear();
}
