#include "engine/render/gl/PixelBoxes.h"
#include <algorithm>
#include <span>

namespace engine {

/// How many pixels more one box around both would have.
static int64_t Waste(const PixelBox& a, const PixelBox& b) { return a.Joined(b).Area() - a.Area() - b.Area(); }

void PixelBoxes::Add(PixelBox box) {
    constexpr int64_t PriceOfABox = 2000;  // in pixels: every box costs draw calls of its own
    if (box.IsEmpty()) return;
    auto join = [&](PixelBox* other) {
        box = box.Joined(*other);
        *other = boxes[--count];
    };
    auto isBetterJoined = [&](const PixelBox& other) {
        return !box.Within(other).IsEmpty() || Waste(box, other) < PriceOfABox;
    };
    while (true) {
        const std::span<PixelBox> used(boxes.data(), count);
        auto neighbour = std::ranges::find_if(used, isBetterJoined);
        if (neighbour != used.end()) join(&*neighbour);
        else if (count == boxes.size())
            join(&*std::ranges::min_element(used, {}, [&](const PixelBox& other) { return Waste(box, other); }));
        else break;
    }
    boxes[count++] = box;
}

void PixelBoxes::Add(const PixelBoxes& others) {
    for (const PixelBox& box : others) Add(box);
}

int64_t PixelBoxes::Area() const {
    int64_t area = 0;
    for (const PixelBox& box : *this) area += box.Area();
    return area;
}

}
