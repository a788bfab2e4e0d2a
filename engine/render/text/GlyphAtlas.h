#pragma once
#include <cstdint>
#include "engine/core/math/Rect.h"
#include "engine/render/fwd.h"

namespace engine {

class FontFace;

/// Pictures of glyphs, white, side by side on shared textures. Each is drawn at the first of a few sizes that
/// is large enough, so that a text that grows on the screen stays sharp and needs no new pictures all the time.
class GlyphAtlas {
public:
    struct Glyph {
        const Texture* page = nullptr;  // none: nothing to see
        Rect share;                     // of the page
        Rect place;                     // from the glyph's origin, in em
    };

    static const Glyph& Find(const FontFace& face, uint32_t glyph, float pixelsPerEm);

    /// Between pictures: starts anew when too much has come together.
    static void Tidy();
};

}
