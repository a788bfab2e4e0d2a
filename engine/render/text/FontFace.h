#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct FT_FaceRec_;

namespace engine {

/// One face of a font file. Distances count in pixels at `LayoutSize`, which every text is laid out at.
class FontFace {
public:
    static constexpr int LayoutSize = 64;

    struct Image {
        int width = 0, height = 0;
        int left = 0, top = 0;       // of the image's upper left corner, from the glyph's origin
        std::vector<uint8_t> cover;  // the highest row first
    };

    /// Null when the file is missing. The same face is opened once.
    static FontFace* Open(const std::string& name, int index = 0);

    bool Has(char32_t character) const;
    float Ascent() const;
    float LineHeight() const;
    Image Draw(uint32_t glyph, int size) const;

    int Number() const { return number; }  // of each face another one
    FT_FaceRec_* ForLayout() const { return face; }

private:
    FontFace(FT_FaceRec_* face, int number) : face(face), number(number) {}
    FT_FaceRec_* face;
    int number;
};

}
