#include "engine/core/math/PixelBox.h"
#include <algorithm>
#include <cmath>

namespace engine {

PixelBox PixelBox::Around(const Rect& area) {
    auto whole = [](float pixel) { return static_cast<int>(std::clamp(pixel, -1e6f, 1e6f)); };
    return {whole(std::floor(area.x)), whole(std::floor(area.y)), whole(std::ceil(area.Right())),
            whole(std::ceil(area.Top()))};
}

PixelBox PixelBox::Within(const PixelBox& other) const {
    return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
            std::min(top, other.top)};
}

PixelBox PixelBox::Joined(const PixelBox& other) const {
    return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right),
            std::max(top, other.top)};
}

}
