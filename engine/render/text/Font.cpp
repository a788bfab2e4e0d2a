#include "engine/render/text/Font.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/text/FontFace.h"
#include "engine/scene/Assets.h"

namespace engine {

const Font& Font::Standard() {
    static const Font& font = []() -> const Font& {
        auto& made = static_cast<Font&>(Assets::Create(TypeOf<Font>()));
        made.name = "Standard";
        made.faces = {"NotoSans-Bold.ttf",           "NotoSansArabic-Bold.ttf", "NotoSansHebrew-Bold.ttf",
                      "NotoSansDevanagari-Bold.ttf", "NotoSansThai-Bold.ttf",   "NotoSansCJK-Bold.ttc",
                      "NotoSansSymbols2-Regular.ttf"};
        Assets::Finish(made);
        return made;
    }();
    return font;
}

/// One character is written differently in these languages, so the collection has a face for each, in this order.
static int EastAsianFace(std::u32string_view text) {
    enum { Japanese, Korean, Simplified, Traditional };
    for (char32_t c : text) {
        if (c >= 0x3040 && c < 0x3100) return Japanese;
        if (c >= 0xac00 && c < 0xd7b0) return Korean;
    }
    const std::string& language = Device::Current().language;
    return language == "Japanese"             ? Japanese
           : language == "Korean"             ? Korean
           : language == "ChineseTraditional" ? Traditional
                                              : Simplified;
}

std::vector<FontFace*> Font::Faces(std::u32string_view text) const {
    std::vector<FontFace*> opened;
    for (const std::string& file : faces) {
        bool isCollection = file.ends_with(".ttc");
        if (isCollection && std::ranges::none_of(text, [](char32_t c) { return c >= 0x1100; })) continue;
        if (FontFace* face = FontFace::Open(file, isCollection ? EastAsianFace(text) : 0)) opened.push_back(face);
    }
    return opened;
}

void Font::Describe(TypeBuilder<Font>& type) {
    type.Name("Engine", "Font");
    type.Base<Asset>();
    type.Field("faces", &Font::faces);
}

}

template struct Registered<engine::Font>;
