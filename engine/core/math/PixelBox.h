#pragma once
#include <cstdint>
#include "engine/core/math/Rect.h"

namespace engine {

/// Whole pixels of a picture. `right` and `top` are the first ones beside it.
struct PixelBox {
    int left = 0, bottom = 0, right = 0, top = 0;

    static PixelBox Around(const Rect& area);  // all pixels that it touches
    int Width() const { return right - left; }
    int Height() const { return top - bottom; }
    bool IsEmpty() const { return right <= left || top <= bottom; }
    int64_t Area() const { return IsEmpty() ? 0 : static_cast<int64_t>(Width()) * Height(); }
    PixelBox Within(const PixelBox& other) const;  // what both cover
    PixelBox Joined(const PixelBox& other) const;  // the smallest one around both

    friend bool operator==(const PixelBox&, const PixelBox&) = default;
};

}
