#include "engine/render/text/TextLayout.h"
#include <algorithm>
#include <unordered_map>
#include "engine/core/Clock.h"
#include "engine/core/Letters.h"
#include "engine/render/gl/Batch.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/FontFace.h"
#include "engine/render/text/GlyphAtlas.h"

namespace engine {

/// What a layout was made of.
struct LayoutOrder {
    std::string_view text;
    int32_t font;
    float size, lineSpacing, width;
    TextAlignment alignment;

    friend bool operator==(const LayoutOrder&, const LayoutOrder&) = default;
};

struct KeptLayout {
    std::string text;  // what the order's text points at
    LayoutOrder order;
    TextLayout layout;
    int64_t lastUse;
};

static constexpr size_t ManyLayouts = 1000;
static constexpr size_t MostLetters = 10000;  // no screen shows more, whatever a server or another game sends

const TextLayout& TextLayout::Of(std::string_view text, const Font& font, float size, float lineSpacing, float width,
                                 TextAlignment alignment) {
    static std::unordered_multimap<size_t, KeptLayout> layouts;
    text = Letters::First(text, MostLetters);
    LayoutOrder order{text, font.Id(), size, lineSpacing, width, alignment};
    size_t hash = std::hash<std::string_view>()(text) ^ std::hash<float>()(size) * 31 ^ std::hash<float>()(width) * 37;
    auto [first, last] = layouts.equal_range(hash);
    for (auto known = first; known != last; ++known)
        if (known->second.order == order) {
            known->second.lastUse = Clock::Frame();
            return known->second.layout;
        }

    if (layouts.size() > ManyLayouts)
        std::erase_if(layouts, [](auto& entry) { return entry.second.lastUse < Clock::Frame() - 60; });
    KeptLayout& kept = layouts.emplace(hash, KeptLayout{std::string(text), order, {}, Clock::Frame()})->second;
    kept.order.text = kept.text;
    kept.layout.Make(text, font, size, lineSpacing, width, alignment);
    return kept.layout;
}

void TextLayout::Make(std::string_view text, const Font& font, float size, float lineSpacing, float width,
                      TextAlignment alignment) {
    scale = size / FontFace::LayoutSize;
    this->width = width;
    this->alignment = alignment;
    if (auto faces = font.Faces({}); !faces.empty()) {
        ascent = faces[0]->Ascent() * scale;
        lineHeight = faces[0]->LineHeight() * scale;
        lineStep = lineHeight * lineSpacing;
    }
    std::u32string characters = Paragraph::Decode(text);
    for (size_t start = 0; start <= characters.size();) {
        size_t end = std::min(characters.find(U'\n', start), characters.size());
        size_t last = end > start && characters[end - 1] == U'\r' ? end - 1 : end;
        for (TextLine& line :
             Paragraph(characters.substr(start, last - start), font).Break(scale > 0 ? width / scale : 0)) {
            widest = std::max(widest, line.width * scale);
            lines.push_back(std::move(line));
        }
        start = end + 1;
    }
}

Vec2 TextLayout::Size() const { return {widest, lineHeight + lineStep * static_cast<float>(lines.size() - 1)}; }

void TextLayout::Draw(Batch& batch, Vec2 upperLeft, const Color& color) const {
    float room = width > 0 ? width : widest;
    float share = alignment == TextAlignment::Left ? 0 : alignment == TextAlignment::Center ? 0.5f : 1;
    float em = scale * FontFace::LayoutSize;
    if (batch.IsMeasuring()) {
        if (widest > 0) {
            float left = upperLeft.x + (room - widest) * share, right = left + widest, low = upperLeft.y - Size().y;
            batch.Quad({{left, low}, {right, low}, {left, upperLeft.y}, {right, upperLeft.y}}, {}, nullptr, color);
        }
        return;
    }
    float pixelsPerEm = em * batch.PixelsPerUnit();
    Vec2 start{0, upperLeft.y - ascent};
    for (const TextLine& line : lines) {
        start.x = upperLeft.x + (room - line.width * scale) * share;
        for (const PlacedGlyph& placed : line.glyphs) {
            const GlyphAtlas::Glyph& glyph = GlyphAtlas::Find(*placed.face, placed.glyph, pixelsPerEm);
            if (!glyph.page) continue;
            float left = start.x + placed.x * scale + glyph.place.x * em, right = left + glyph.place.width * em;
            float low = start.y + placed.y * scale + glyph.place.y * em, high = low + glyph.place.height * em;
            const Rect& uv = glyph.share;
            batch.Quad({{left, low}, {right, low}, {left, high}, {right, high}},
                       {{uv.x, uv.y}, {uv.Right(), uv.y}, {uv.x, uv.Top()}, {uv.Right(), uv.Top()}}, glyph.page, color);
        }
        start.y -= lineStep;
    }
}

}
