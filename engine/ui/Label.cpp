#include "engine/ui/Label.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/text/Font.h"

namespace engine {

const TextLayout& Label::Layout() const {
    auto column = static_cast<TextAlignment>(static_cast<int>(alignment) % 3);
    const Font& face = font ? *font : Font::Standard();
    const float width = Area().width;
    if (!shrinksToFit || width <= 0) return TextLayout::Of(text, face, fontSize, lineSpacing, width, column);

    auto fittingSize = [&](std::string_view line) {
        float needed = TextLayout::Of(line, face, fontSize, lineSpacing, 0, column).Size().x * 1.01f;  // for rounding
        return needed > width ? fontSize * width / needed : fontSize;
    };
    std::string line = text;
    float size = fittingSize(line);
    for (size_t end = text.size(); size < smallest && end > 0; size = fittingSize(line)) {
        while (--end > 0 && (text[end] & 0xc0) == 0x80) {
        }  // the rest of a UTF-8 character
        line = text.substr(0, end) + "…";
    }
    return TextLayout::Of(line, face, size, lineSpacing, width, column);
}

Vec2 Label::TextSize() const { return Layout().Size(); }

void Label::Paint(Batch& batch, const Rect& area, const Color& color) const {
    if (text.empty()) return;
    const TextLayout& layout = Layout();
    int row = static_cast<int>(alignment) / 3;
    layout.Draw(batch, {area.x, area.Top() - (area.height - layout.Size().y) * static_cast<float>(row) / 2}, color);
}

void Label::Describe(TypeBuilder<Label>& type) {
    type.Name("Engine", "Label");
    type.Base<Graphic>();
    type.Field("text", &Label::text);
    type.Field("font", &Label::font);
    type.Field("fontSize", &Label::fontSize);
    type.Field("lineSpacing", &Label::lineSpacing);
    type.Field("alignment", &Label::alignment);
    type.Field("shrinksToFit", &Label::shrinksToFit);
    type.Field("smallest", &Label::smallest);
}

}

template struct Registered<engine::Label>;
