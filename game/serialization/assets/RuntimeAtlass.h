#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec4.h"
#include "game/core/Engine.h"
#include "game/serialization/assets/GuillotinePacker.h"

/// One page of an `AtlassBuilder`.
class RuntimeAtlass {
public:
    static constexpr int Padding = 2, DoublePadding = 2 * Padding;  // transparent, on each side of a picture

    RuntimeAtlass(int width, int height);

    /// None when there is no room.
    Ref<Sprite> TryAddToAtlass(const Texture& texture, const Rect& part, const std::string& name, Vec2 pivot,
                               float pixelsPerUnit, Vec4 border);

    /// Shows what was added. The page is full from then on.
    void Apply();

private:
    int _width, _height;
    Ref<Texture> _atlasTexture;
    GuillotinePacker _packer;
    std::vector<std::byte> _pixels;
};
