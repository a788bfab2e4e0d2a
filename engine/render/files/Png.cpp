#include "engine/render/files/Png.h"
#include <algorithm>
#include <csetjmp>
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

static void MultiplyByAlpha(std::span<std::byte> pixels) {
    auto* p = reinterpret_cast<uint8_t*>(pixels.data());
    for (uint8_t* end = p + pixels.size(); p < end; p += 4) {
        uint32_t all;
        std::memcpy(&all, p, sizeof all);
        if (all == 0 || p[3] == 255) continue;  // nearly everywhere
        for (int i = 0; i < 3; ++i) p[i] = static_cast<uint8_t>((p[i] * p[3] + 127) / 255);
    }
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
    MultiplyByAlpha(pixels.bytes);
    return pixels;
}

namespace {

/// A file that is read row by row, from the top.
struct PngRows {
    std::span<const std::byte> unread;
    std::string mistake;
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, this, NoteMistake, [](png_structp, const char*) {});
    png_infop info = png ? png_create_info_struct(png) : nullptr;

    explicit PngRows(const Bytes& file) : unread(file) {
        if (info) png_set_read_fn(png, this, TakeBytes);
    }
    PngRows(const PngRows&) = delete;
    ~PngRows() { png_destroy_read_struct(&png, &info, nullptr); }

    // The library leaves these two by a jump when something is wrong, so they own nothing.

    bool Begin() {
        if (!info || setjmp(png_jmpbuf(png))) return false;
        png_read_info(png, info);
        png_set_expand(png);
        png_set_strip_16(png);
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
        if (png_set_interlace_handling(png) != 1) png_error(png, "its rows are not in order");
        png_read_update_info(png, info);
        return true;
    }
    bool Next(std::byte* row) {
        if (setjmp(png_jmpbuf(png))) return false;
        png_read_row(png, reinterpret_cast<png_bytep>(row), nullptr);
        return true;
    }

    [[noreturn]] static void NoteMistake(png_structp png, const char* message) {
        static_cast<PngRows*>(png_get_error_ptr(png))->mistake = message;
        png_longjmp(png, 1);
    }
    static void TakeBytes(png_structp png, png_bytep to, size_t count) {
        auto& unread = static_cast<PngRows*>(png_get_io_ptr(png))->unread;
        if (unread.size() < count) png_error(png, "it ends too early");
        std::memcpy(to, unread.data(), count);
        unread = unread.subspan(count);
    }
};

}

std::vector<Bytes> Png::ReadParts(const Bytes& file, std::span<const PixelBox> parts) {
    PngRows rows(file);
    if (!rows.Begin()) throw std::runtime_error(rows.mistake);
    const int width = static_cast<int>(png_get_image_width(rows.png, rows.info)),
              height = static_cast<int>(png_get_image_height(rows.png, rows.info));
    std::vector<Bytes> cut;
    int lowest = height;
    for (const PixelBox& part : parts) {
        if (part.Within({0, 0, width, height}) != part) throw std::runtime_error("it is too small for its parts");
        cut.emplace_back(4 * static_cast<size_t>(part.Area()));
        lowest = std::min(lowest, part.bottom);
    }
    Bytes row(png_get_rowbytes(rows.png, rows.info));
    for (int y = height; y-- > lowest;) {
        if (!rows.Next(row.data())) throw std::runtime_error(rows.mistake);
        for (size_t i = 0; i < parts.size(); ++i) {
            const PixelBox& part = parts[i];
            const size_t size = 4 * static_cast<size_t>(part.Width());
            if (y >= part.bottom && y < part.top)
                std::memcpy(&cut[i][static_cast<size_t>(y - part.bottom) * size],
                            &row[4 * static_cast<size_t>(part.left)], size);
        }
    }
    for (Bytes& pixels : cut) MultiplyByAlpha(pixels);
    return cut;
}

Png::Pixels Png::ReadShrunk(const Bytes& file, int factor) {
    PngRows rows(file);
    if (!rows.Begin()) throw std::runtime_error(rows.mistake);
    Pixels pixels{static_cast<int>(png_get_image_width(rows.png, rows.info)) / factor,
                  static_cast<int>(png_get_image_height(rows.png, rows.info)) / factor,
                  {}};
    const size_t stride = 4 * static_cast<size_t>(pixels.width);
    pixels.bytes = RoomForPixels(stride * pixels.height);
    Bytes row(png_get_rowbytes(rows.png, rows.info));
    std::vector<uint32_t> sums(stride);
    for (int y = pixels.height; y-- > 0;) {
        std::ranges::fill(sums, 0);
        for (int part = 0; part < factor; ++part) {
            if (!rows.Next(row.data())) throw std::runtime_error(rows.mistake);
            MultiplyByAlpha(row);
            const std::byte* from = row.data();
            for (size_t x = 0; x < stride; x += 4)
                for (int i = 0; i < factor; ++i)
                    for (int channel = 0; channel < 4; ++channel)
                        sums[x + channel] += std::to_integer<uint32_t>(*from++);
        }
        const auto square = static_cast<uint32_t>(factor * factor);
        for (size_t i = 0; i < stride; ++i)
            pixels.bytes[stride * y + i] = static_cast<std::byte>((sums[i] + square / 2) / square);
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
