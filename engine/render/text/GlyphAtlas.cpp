#include "engine/render/text/GlyphAtlas.h"
#include <algorithm>
#include <unordered_map>
#include "engine/core/math/Color32.h"
#include "engine/render/Texture.h"
#include "engine/render/text/FontFace.h"

namespace engine {

static constexpr int glyphSizes[] = {16, 24, 32, 48, 64, 96, 128, 192};
static constexpr int PageSize = 1024, MostPages = 6;

/// Rows of glyphs, filled from left to right.
struct GlyphPage {
    Ref<Texture> texture;
    int x = 0, y = 0, row = 0;

    bool FindRoom(int width, int height) {
        if (x + width > PageSize) {
            x = 0;
            y += row;
            row = 0;
        }
        return y + height <= PageSize;
    }
};

static std::vector<GlyphPage> glyphPages;
static std::unordered_map<uint64_t, GlyphAtlas::Glyph> drawnGlyphs;

static GlyphAtlas::Glyph DrawGlyph(const FontFace& face, uint32_t glyph, int size) {
    FontFace::Image image = face.Draw(glyph, size);
    if (image.cover.empty()) return {};
    int width = image.width + 2, height = image.height + 2;  // with an empty edge
    if (glyphPages.empty() || !glyphPages.back().FindRoom(width, height))
        glyphPages.push_back({Texture::Create("glyphs", PageSize, PageSize, PixelFormat::Bytes, false, {})});
    GlyphPage& page = glyphPages.back();

    std::vector<Color32> pixels(static_cast<size_t>(width) * height);
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            uint8_t cover = image.cover[static_cast<size_t>(image.height - 1 - y) * image.width + x];
            pixels[static_cast<size_t>(y + 1) * width + x + 1] = {cover, cover, cover, cover};
        }
    page.texture->Paste(page.x, page.y, width, height, std::as_bytes(std::span(pixels)));

    float em = static_cast<float>(size), all = PageSize;
    GlyphAtlas::Glyph made{page.texture,
                           {page.x / all, page.y / all, width / all, height / all},
                           {(image.left - 1) / em, (image.top - image.height - 1) / em, width / em, height / em}};
    page.x += width;
    page.row = std::max(page.row, height);
    return made;
}

const GlyphAtlas::Glyph& GlyphAtlas::Find(const FontFace& face, uint32_t glyph, float pixelsPerEm) {
    auto size =
        std::ranges::find_if(glyphSizes, [&](int size) { return static_cast<float>(size) >= pixelsPerEm * 0.95f; });
    if (size == std::end(glyphSizes)) --size;
    uint64_t key = static_cast<uint64_t>(face.Number()) << 40 | static_cast<uint64_t>(*size) << 24 | (glyph & 0xffffff);
    auto [entry, isNew] = drawnGlyphs.try_emplace(key);
    if (isNew) entry->second = DrawGlyph(face, glyph, *size);
    return entry->second;
}

void GlyphAtlas::Tidy() {
    if (glyphPages.size() <= MostPages) return;
    for (GlyphPage& page : glyphPages) Destroy(page.texture);
    glyphPages.clear();
    drawnGlyphs.clear();
}

}
