#include "engine/render/text/FontFace.h"
#include <ft2build.h>
#include FT_FREETYPE_H
#include <map>
#include <memory>
#include "engine/core/Log.h"
#include "engine/device/Files.h"

namespace engine {

/// In the content of an installed game; while developing, where the system's packages put them.
static std::string FindFontFile(const std::string& name) {
    if (std::string path = Files::FindContent("fonts/" + name); !path.empty()) return path;
    for (const char* folder : {"/usr/share/fonts/truetype/noto/", "/usr/share/fonts/opentype/noto/"})
        if (std::string path = folder + name; Files::FileExists(path)) return path;
    return "";
}

FontFace* FontFace::Open(const std::string& name, int index) {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    static std::map<std::pair<std::string, int>, std::unique_ptr<FontFace>> faces;
    auto [entry, isNew] = faces.try_emplace({name, index});
    if (isNew) {
        FT_Face face = nullptr;
        std::string path = FindFontFile(name);
        if (path.empty() || FT_New_Face(library, path.c_str(), index, &face)) {
            Log::Error("The font file \"" + name + "\" is missing or damaged");
        } else {
            FT_Set_Pixel_Sizes(face, 0, LayoutSize);
            entry->second.reset(new FontFace(face, static_cast<int>(faces.size())));
        }
    }
    return entry->second.get();
}

bool FontFace::Has(char32_t character) const { return FT_Get_Char_Index(face, character) != 0; }

static float InLayoutPixels(const FT_FaceRec_& face, int units) {
    return static_cast<float>(units) * FontFace::LayoutSize / static_cast<float>(face.units_per_EM);
}

float FontFace::Ascent() const { return InLayoutPixels(*face, face->ascender); }
float FontFace::LineHeight() const { return InLayoutPixels(*face, face->height); }

FontFace::Image FontFace::Draw(uint32_t glyph, int size) const {
    Image image;
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size));
    if (!FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_RENDER)) {
        const FT_Bitmap& bitmap = face->glyph->bitmap;
        image = {static_cast<int>(bitmap.width),
                 static_cast<int>(bitmap.rows),
                 face->glyph->bitmap_left,
                 face->glyph->bitmap_top,
                 {}};
        for (int y = 0; y < image.height; ++y) {
            const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
            image.cover.insert(image.cover.end(), row, row + image.width);
        }
    }
    FT_Set_Pixel_Sizes(face, 0, LayoutSize);
    return image;
}

}
