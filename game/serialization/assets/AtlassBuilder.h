#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "game/core/Engine.h"
#include "game/serialization/assets/RuntimeAtlass.h"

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
    int width, height;
    std::vector<RuntimeAtlass> pages;
};
