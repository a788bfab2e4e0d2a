#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec4.h"
#include "game/core/Engine.h"
#include "game/serialization/assets/GuillotinePacker.h"

/// Packs the small pictures of a loaded save onto common pages, so that they are drawn together.
class AtlassBuilder {
public:
    AtlassBuilder(int width, int height) : width(width), height(height) {}

    /// Copies a part of the texture onto the first page with room. The sprite shows it once `Complete` was
    /// called. None when it fits on no page or its pixels cannot be read. The pivot counts in pixels.
    Ref<Sprite> CreateSprite(const Texture& texture, const Rect& part, const std::string& name, Vec2 pivot,
                             float pixelsPerUnit, Vec4 border);

    void Complete();

private:
    struct Page {
        Ref<Texture> texture;
        GuillotinePacker packer;
        std::vector<std::byte> pixels;
    };

    int width, height;
    std::vector<Page> pages;
};
