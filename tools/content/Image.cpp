#include "tools/content/Image.h"
#include <algorithm>
#include <memory>
#include <png.h>
#include <stdexcept>
#include "engine/render/PictureParts.h"
#include "tools/content/Hash.h"

Image::Area Image::Ink() const {
    constexpr uint32_t Faint = 12;  // a glow fades out long before it ends
    int left = width, right = -1, top = height, bottom = -1;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if (pixels[size_t(y) * width + x] >> 24 > Faint) {
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
    return right < 0 ? Area{0, 0, 0, 0} : Area{left, top, right - left + 1, bottom - top + 1};
}

Image Image::Cut(Area area) const {
    Image result(area.width, area.height);
    for (int y = 0; y < area.height; ++y)
        std::copy_n(&pixels[size_t(area.y + y) * width + area.x], area.width, &result.pixels[size_t(y) * area.width]);
    return result;
}

void Image::Paste(const Image& other, int x, int y) {
    for (int row = 0; row < other.height; ++row)
        std::copy_n(&other.pixels[size_t(row) * other.width], other.width, &pixels[size_t(y + row) * width + x]);
}

uint32_t Image::Hash() const {
    int size[]{width, height};
    return HashOf<uint32_t>(pixels, HashOf<int>(size));
}

std::string Image::PartsWithInk(double ink) const {
    std::string digits;
    for (uint16_t row : engine::PartsWithInk(
             ink, width, height, [&](int x, int y) { return pixels[size_t(height - 1 - y) * width + x] >> 24; }))
        for (int shift = 12; shift >= 0; shift -= 4) digits += "0123456789abcdef"[row >> shift & 15];
    return digits;
}

void Image::Extend(const Image& pasted, int x, int y) {
    int right = pasted.width - 1, bottom = pasted.height - 1;
    auto isOpaque = [&](int column, int row) {
        return pasted.pixels[size_t(row) * pasted.width + column] >> 24 == 255;
    };
    if (right < 0 || bottom < 0 || !isOpaque(0, 0) || !isOpaque(right, 0) || !isOpaque(0, bottom) ||
        !isOpaque(right, bottom))
        return;
    for (int row = -1; row <= pasted.height; ++row)
        for (int column = -1; column <= pasted.width; column += row < 0 || row > bottom ? 1 : pasted.width + 1) {
            int toX = x + column, toY = y + row;
            if (toX < 0 || toY < 0 || toX >= width || toY >= height) continue;
            pixels[size_t(toY) * width + toX] =
                pasted.pixels[size_t(std::clamp(row, 0, bottom)) * pasted.width + std::clamp(column, 0, right)];
        }
}

std::string Image::Png() const {
    std::vector<uint8_t> plain(pixels.size() * 4);
    for (size_t i = 0; i < pixels.size(); ++i) {
        uint32_t alpha = pixels[i] >> 24;
        for (int channel = 0; channel < 3; ++channel) {
            uint32_t value = pixels[i] >> (16 - 8 * channel) & 255;
            plain[i * 4 + channel] = uint8_t(alpha ? std::min(255u, (value * 255 + alpha / 2) / alpha) : 0);
        }
        plain[i * 4 + 3] = uint8_t(alpha);
    }
    png_image header{};
    header.version = PNG_IMAGE_VERSION;
    header.width = uint32_t(width), header.height = uint32_t(height);
    header.format = PNG_FORMAT_RGBA;
    header.flags = PNG_IMAGE_FLAG_FAST;
    std::string file(PNG_IMAGE_PNG_SIZE_MAX(header), '\0');
    png_alloc_size_t size = file.size();
    if (!png_image_write_to_memory(&header, file.data(), &size, 0, plain.data(), 0, nullptr))
        throw std::runtime_error(header.message);
    file.resize(size);
    return file;
}
