#include "engine/render/gl/PixelBoxes.h"
#include <algorithm>

namespace engine {

/// How many pixels more one box around both would have.
static int64_t Waste(const PixelBox& a, const PixelBox& b) { return a.Joined(b).Area() - a.Area() - b.Area(); }

void PixelBoxes::Add(PixelBox box) {
    constexpr size_t Most = 8;
    constexpr int64_t PriceOfABox = 2000;  // in pixels: every box costs draw calls of its own
    if (box.IsEmpty()) return;
    auto join = [&](auto other) {
        box = box.Joined(*other);
        boxes.erase(other);
    };
    auto isBetterJoined = [&](const PixelBox& other) {
        return !box.Within(other).IsEmpty() || Waste(box, other) < PriceOfABox;
    };
    while (true) {
        auto neighbour = std::ranges::find_if(boxes, isBetterJoined);
        if (neighbour != boxes.end()) join(neighbour);
        else if (boxes.size() == Most)
            join(std::ranges::min_element(boxes, {}, [&](const PixelBox& other) { return Waste(box, other); }));
        else break;
    }
    boxes.push_back(box);
}

void PixelBoxes::Add(const PixelBoxes& others) {
    for (const PixelBox& box : others) Add(box);
}

int64_t PixelBoxes::Area() const {
    int64_t area = 0;
    for (const PixelBox& box : boxes) area += box.Area();
    return area;
}

}
