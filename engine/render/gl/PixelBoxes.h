#pragma once
#include <cstdint>
#include <vector>
#include "engine/core/math/PixelBox.h"

namespace engine {

/// A few boxes that together cover whatever was added. They never overlap, so that something half transparent can be
/// drawn in each of them.
class PixelBoxes {
public:
    void Add(PixelBox box);
    void Add(const PixelBoxes& others);
    void Clear() { boxes.clear(); }

    bool IsEmpty() const { return boxes.empty(); }
    int64_t Area() const;
    auto begin() const { return boxes.begin(); }
    auto end() const { return boxes.end(); }

private:
    std::vector<PixelBox> boxes;
};

}
