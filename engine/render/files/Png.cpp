#include "engine/render/files/Png.h"
#include <cstdint>
#include <cstring>
#include <png.h>
#include <stdexcept>
#include <sys/mman.h>
#include "engine/core/math/Color.h"
#include "engine/render/Texture.h"

namespace engine {

static png_image BeginPng(const Bytes& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) image.width = image.height = 0;
    return image;
}

Png::Pixels Png::ReadSize(const Bytes& head) {
    constexpr uint8_t mark[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n', 0, 0, 0, 13, 'I', 'H', 'D', 'R'};
    if (head.size() < HeadSize || std::memcmp(head.data(), mark, sizeof mark) != 0) return {};
    auto number = [&](size_t place) {
        int value = 0;
        for (size_t i = 0; i < 4; ++i) value = value << 8 | std::to_integer<int>(head[place + i]);
        return value;
    };
    return {number(16), number(20), {}};
}

/// Zeroes. In the system's small memory pages, merely touching a room's picture takes as long as unpacking it.
static std::vector<std::byte> RoomForPixels(size_t size) {
    constexpr uintptr_t HugePage = 2 << 20;
    std::vector<std::byte> bytes;
    bytes.reserve(size);
    const auto begin = reinterpret_cast<uintptr_t>(bytes.data());
    const uintptr_t first = (begin + HugePage - 1) / HugePage * HugePage, end = (begin + size) / HugePage * HugePage;
    if (first < end) madvise(reinterpret_cast<void*>(first), end - first, MADV_HUGEPAGE);
    bytes.resize(size);
    return bytes;
}

Png::Pixels Png::Read(const Bytes& file) {
    png_image image = BeginPng(file);
    image.format = PNG_FORMAT_RGBA;
    Pixels pixels{static_cast<int>(image.width), static_cast<int>(image.height), {}};
    pixels.bytes = RoomForPixels(PNG_IMAGE_SIZE(image));
    png_int_32 fromBelow = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));
    if (!image.width || !png_image_finish_read(&image, nullptr, pixels.bytes.data(), fromBelow, nullptr)) {
        std::string reason = image.message;
        png_image_free(&image);
        throw std::runtime_error(reason);
    }
    auto* p = reinterpret_cast<uint8_t*>(pixels.bytes.data());
    for (uint8_t* end = p + pixels.bytes.size(); p < end; p += 4) {
        uint32_t all;
        std::memcpy(&all, p, sizeof all);
        if (all == 0 || p[3] == 255) continue;  // nearly everywhere
        for (int i = 0; i < 3; ++i) p[i] = static_cast<uint8_t>((p[i] * p[3] + 127) / 255);
    }
    return pixels;
}

Bytes Png::Write(const Texture& texture) {
    int width = texture.Width(), height = texture.Height();
    std::vector<Color32> plain;
    plain.reserve(static_cast<size_t>(width) * height);
    for (int y = height; y-- > 0;)
        for (int x = 0; x < width; ++x) plain.emplace_back(texture.PixelAt(x, y));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = 0;
    Bytes file;
    if (png_image_write_get_memory_size(image, size, 0, plain.data(), 0, nullptr)) {
        file.resize(size);
        if (png_image_write_to_memory(&image, file.data(), &size, 0, plain.data(), 0, nullptr)) return file;
    }
    throw std::runtime_error(image.message);
}

}
