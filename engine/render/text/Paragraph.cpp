#include "engine/render/text/Paragraph.h"
#include <algorithm>
#include <fribidi.h>
#include <memory>
#include <numeric>
#include <raqm.h>
#include "engine/core/Log.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/FontFace.h"

namespace engine {

std::u32string Paragraph::Decode(std::string_view text) {
    std::u32string decoded;
    decoded.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<uint8_t>(text[i++]);
        int more = first < 0x80                    ? 0
                   : first >= 0xc2 && first < 0xe0 ? 1
                   : (first & 0xf0) == 0xe0        ? 2
                   : first >= 0xf0 && first < 0xf5 ? 3
                                                   : -1;
        char32_t code = more <= 0 ? first : first & (0x3f >> more);
        for (int k = 0; k < more; ++k) {
            bool goesOn = i < text.size() && (static_cast<uint8_t>(text[i]) & 0xc0) == 0x80;
            if (!goesOn) {
                more = -1;
                break;
            }
            code = code << 6 | (static_cast<uint8_t>(text[i++]) & 0x3f);
        }
        bool isTooLong = (more == 2 && code < 0x800) || (more == 3 && code < 0x10000);
        if (more < 0 || isTooLong || (code >= 0xd800 && code < 0xe000) || code > 0x10ffff) code = 0xfffd;
        decoded += code == '\t' ? U' ' : code;
    }
    return decoded;
}

Paragraph::Paragraph(std::u32string characters, const Font& font) : text(std::move(characters)) {
    std::vector<FriBidiCharType> types(text.size());
    fribidi_get_bidi_types(reinterpret_cast<const FriBidiChar*>(text.data()), static_cast<int>(text.size()),
                           types.data());
    isRightToLeft = fribidi_get_par_direction(types.data(), static_cast<int>(types.size())) == FRIBIDI_PAR_RTL;
    ChooseFaces(font);
}

static bool IsWithNeighbour(char32_t c) {
    return c == ' ' || (c >= '0' && c <= '9') || c == 0x200b ||
           FRIBIDI_IS_EXPLICIT_OR_BN_OR_NSM(fribidi_get_bidi_type(c));
}

/// Each character takes the first face that has it; what belongs to no script takes its neighbour's, so that
/// a number looks like the words around it.
void Paragraph::ChooseFaces(const Font& font) {
    std::vector<FontFace*> all = font.Faces(text);
    faces.resize(text.size());
    if (all.empty()) return;
    for (size_t i = 0; i < text.size(); ++i) {
        if (IsWithNeighbour(text[i])) continue;
        auto has = std::ranges::find_if(all, [&](FontFace* face) { return face->Has(text[i]); });
        faces[i] = has == all.end() ? all[0] : *has;
    }
    auto takeOver = [&](size_t i, size_t neighbour) {
        if (!faces[i] && faces[neighbour] && (faces[neighbour]->Has(text[i]) || text[i] > '9'))
            faces[i] = faces[neighbour];
    };
    for (size_t i = 1; i < text.size(); ++i) takeOver(i, i - 1);
    for (size_t i = text.size(); i-- > 1;) takeOver(i - 1, i);
    for (FontFace*& face : faces)
        if (!face) face = all[0];
}

TextLine Paragraph::Shape(int from, int to, std::vector<float>* advances) const {
    TextLine line;
    if (from >= to) return line;
    std::unique_ptr<raqm_t, decltype(&raqm_destroy)> shaper(raqm_create(), raqm_destroy);
    raqm_set_text(shaper.get(), reinterpret_cast<const uint32_t*>(text.data() + from), static_cast<size_t>(to - from));
    raqm_set_par_direction(shaper.get(), isRightToLeft ? RAQM_DIRECTION_RTL : RAQM_DIRECTION_LTR);
    raqm_set_freetype_load_flags(shaper.get(), FT_LOAD_NO_HINTING);
    for (int i = from; i < to;) {
        int start = i;
        while (i < to && faces[i] == faces[start]) ++i;
        raqm_set_freetype_face_range(shaper.get(), faces[start]->ForLayout(), static_cast<size_t>(start - from),
                                     static_cast<size_t>(i - start));
    }
    if (!raqm_layout(shaper.get())) {
        Log::Error("A text cannot be laid out");
        return line;
    }
    size_t count = 0;
    const raqm_glyph_t* glyphs = raqm_get_glyphs(shaper.get(), &count);
    float y = 0;
    for (const raqm_glyph_t& g : std::span(glyphs, count)) {
        line.glyphs.push_back(
            {faces[from + g.cluster], g.index, line.width + g.x_offset / 64.f, y + g.y_offset / 64.f});
        line.width += g.x_advance / 64.f;
        y += g.y_advance / 64.f;
        if (advances) (*advances)[from + g.cluster] += g.x_advance / 64.f;
    }
    return line;
}

static bool IsIdeographic(char32_t c) {
    return (c >= 0x2e80 && c < 0xa000) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xff00 && c < 0xffef) || c >= 0x20000;
}

static bool IsSpace(char32_t c) { return c == ' ' || c == 0x200b || c == 0x3000; }

static bool IsKana(char32_t c) { return c >= 0x3041 && c < 0x3100; }
static bool IsKatakana(char32_t c) { return c >= 0x30a1 && c < 0x3100; }
static bool IsKanji(char32_t c) { return (c >= 0x3400 && c < 0xa000) || c >= 0x20000; }

namespace {
/// How well a line ends between two characters. A worse end counts only in a line that has no better one.
enum class End { None, InWord, BetweenCharacters, AfterSpace };
}

static End EndBetween(char32_t before, char32_t after, bool isJapanese) {
    if (IsSpace(before)) return after == ' ' ? End::None : End::AfterSpace;
    if (!IsIdeographic(before) && !IsIdeographic(after)) return End::None;
    static constexpr std::u32string_view
        notFirst = U"、。，．・：；？！）」』】〕〉》’”…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.:;?!)",
        notLast = U"（「『【〔〈《‘“(";
    if (notFirst.find(after) != notFirst.npos || notLast.find(before) != notLast.npos || after == ' ') return End::None;
    const bool isInWord = (IsKanji(before) && IsKanji(after)) || (IsKatakana(before) && IsKatakana(after));
    return isJapanese && isInWord ? End::InWord : End::BetweenCharacters;
}

std::vector<int> Paragraph::LineEnds(const std::vector<float>& advances, float width, bool mayTearWords) const {
    const int count = static_cast<int>(text.size());
    const bool isJapanese = std::ranges::any_of(text, IsKana);  // Chinese has no other characters between its words
    std::vector<int> ends;
    int start = 0;
    float used = 0;
    int best = 0;  // where the line may end, if anywhere
    End end = End::None;
    for (int i = 0; i < count; ++i) {
        const End here = i > start ? EndBetween(text[i - 1], text[i], isJapanese) : End::None;
        if (here != End::None && here >= end) best = i, end = here;
        used += advances[i];
        if (used <= width || text[i] == ' ' || i == start || advances[i] == 0) continue;
        if (end <= End::InWord && !mayTearWords) return {};
        start = end == End::None ? i : best;
        end = End::None;
        ends.push_back(start);
        used = std::accumulate(advances.begin() + start, advances.begin() + i + 1, 0.f);
    }
    ends.push_back(count);
    return ends;
}

std::vector<TextLine> Paragraph::Break(float width) const {
    int count = static_cast<int>(text.size());
    std::vector<float> advances(text.size());
    TextLine whole = Shape(0, count, &advances);
    if (width <= 0 || whole.width <= width) return {std::move(whole)};

    std::vector<int> ends = LineEnds(advances, width, true);
    // A last word that stands alone looks lost: the lines before it give it company, but never a line more.
    for (float narrower = width; ends.size() > 1 && narrower > width / 2; narrower -= width / 32) {
        std::vector<int> others = LineEnds(advances, narrower, false);
        if (others.size() != ends.size()) break;
        ends = std::move(others);
        if (std::accumulate(advances.begin() + ends.end()[-2], advances.end(), 0.f) > width / 3) break;
    }
    std::vector<TextLine> lines;
    int start = 0;
    for (int end : ends) {
        int last = end;
        while (last > start && (text[last - 1] == ' ' || text[last - 1] == 0x200b))
            --last;  // no line is moved by the space at its end
        lines.push_back(Shape(start, last));
        start = end;
    }
    return lines;
}

}
