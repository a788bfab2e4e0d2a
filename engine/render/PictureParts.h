#pragma once
#include <algorithm>
#include <array>
#include <cstdint>

namespace engine {

/// Some parts of a picture: a row for each sixteenth of its height, the lowest first, and in it a bit for each
/// sixteenth of its width.
using PictureParts = std::array<uint16_t, 16>;

constexpr PictureParts AllParts = [] {
    PictureParts parts{};
    parts.fill(0xffff);
    return parts;
}();

constexpr double OpaqueInk = 0.7;  // what is fainter, or fills less of its part, hides little
constexpr double LeastInk = 0.05;  // one sees the glass of a lens

/// Those with more ink than that. `alphaAt(x, y)` answers up to 255, counted from the lower left corner.
template <class F> PictureParts PartsWithInk(double ink, int width, int height, F alphaAt) {
    constexpr int Across = 16;
    PictureParts parts{};
    for (int part = 0; part < Across * Across; ++part) {
        const int column = part % Across, row = part / Across;
        // a small picture has fewer pixels than parts
        const int left = column * width / Across, right = std::max(left + 1, (column + 1) * width / Across);
        const int bottom = row * height / Across, top = std::max(bottom + 1, (row + 1) * height / Across);
        double sum = 0;
        for (int y = bottom; y < top; ++y)
            for (int x = left; x < right; ++x) sum += alphaAt(x, y);
        if (sum > ink * 255 * (right - left) * (top - bottom)) parts[row] |= static_cast<uint16_t>(1u << column);
    }
    return parts;
}

}
