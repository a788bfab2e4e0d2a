#pragma once
#include <array>
#include <cstdint>
#include "engine/core/math/PixelBox.h"

namespace engine {

/// A few boxes that together cover whatever was added. They never overlap, so that something half transparent can be
/// drawn in each of them.
class PixelBoxes {
public:
    void Add(PixelBox box);
    void Add(const PixelBoxes& others);
    void Clear() { count = 0; }

    bool IsEmpty() const { return count == 0; }
    int64_t Area() const;
    const PixelBox* begin() const { return boxes.data(); }
    const PixelBox* end() const { return begin() + count; }

private:
    std::array<PixelBox, 8> boxes;  // in place, because every picture has some, and no frame may ask for memory
    size_t count = 0;
};

}
