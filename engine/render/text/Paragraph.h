#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>
#include "engine/render/fwd.h"

namespace engine {

class FontFace;

struct PlacedGlyph {
    const FontFace* face;
    uint32_t glyph;
    float x, y;  // in pixels at the layout's size, from the start of its line
};

struct TextLine {
    std::vector<PlacedGlyph> glyphs;  // from left to right
    float width = 0;
};

/// A text up to a line feed: one direction, several scripts and faces.
class Paragraph {
public:
    Paragraph(std::u32string text, const Font& font);

    /// Broken at spaces, or else between Chinese or Japanese characters, there rather not within a word of kanji or
    /// katakana; a word that is too long, between whole glyphs.
    /// The last line is no short word alone where the same number of lines can do without.
    std::vector<TextLine> Break(float width) const;

    /// Damaged bytes become U+FFFD, so that one bad byte never costs a text.
    static std::u32string Decode(std::string_view text);

private:
    std::u32string text;
    std::vector<FontFace*> faces;  // of each character
    bool isRightToLeft = false;

    void ChooseFaces(const Font& font);
    /// Where each line ends. None, where a word would have to be torn and may not be.
    std::vector<int> LineEnds(const std::vector<float>& advances, float width, bool mayTearWords) const;
    TextLine Shape(int from, int to, std::vector<float>* advances = nullptr) const;
};

}
