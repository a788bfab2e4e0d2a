#pragma once
#include <string_view>
#include <vector>
#include "engine/core/fwd.h"
#include "engine/core/math/Vec2.h"
#include "engine/render/fwd.h"
#include "engine/render/text/Paragraph.h"

namespace engine {

enum class TextAlignment { Left, Center, Right };

/// A text broken into lines and glyphs. Layouts are cached, and made at one size and then scaled, so
/// that lines break alike on every screen.
class TextLayout {
public:
    /// Valid until the end of the frame. `size` is that of an em; `width` 0 breaks at line feeds only.
    static const TextLayout& Of(std::string_view text, const Font& font, float size, float lineSpacing, float width,
                                TextAlignment alignment);

    Vec2 Size() const;  // of the widest line; an empty text is one line high
    /// `upperLeft` is the corner of the width that it was made for, or of the widest line.
    void Draw(Batch& batch, Vec2 upperLeft, const Color& color) const;

private:
    std::vector<TextLine> lines;
    float scale = 1, width = 0, widest = 0;
    float ascent = 0, lineHeight = 0, lineStep = 0;
    TextAlignment alignment{};

    void Make(std::string_view text, const Font& font, float size, float lineSpacing, float width,
              TextAlignment alignment);
};

}
