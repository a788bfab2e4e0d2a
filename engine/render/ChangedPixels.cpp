#include "engine/render/ChangedPixels.h"
#include <algorithm>
#include <cstring>
#include "engine/render/Texture.h"

namespace engine {

int64_t ChangedPixels(const Texture& before, const Texture& now) {
    constexpr int Side = 32;
    const int width = now.Width(), height = now.Height();
    int64_t changed = 0;
    for (int y = 0; y < height; y += Side)
        for (int x = 0; x < width; x += Side) {
            const int columns = std::min(Side, width - x), rows = std::min(Side, height - y);
            bool isChanged = false;
            for (int row = 0; row < rows && !isChanged; ++row) {
                const size_t at = (static_cast<size_t>(y + row) * width + x) * 4;
                isChanged = std::memcmp(&before.Bytes()[at], &now.Bytes()[at], columns * 4) != 0;
            }
            if (isChanged) changed += columns * rows;
        }
    return changed;
}

}
