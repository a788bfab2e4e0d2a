#include "engine/ui/Label.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/text/Font.h"

namespace engine {

const TextLayout& Label::Layout() const {
    auto column = static_cast<TextAlignment>(static_cast<int>(alignment) % 3);
    const Font& face = font ? *font : Font::Standard();
    float width = Area().width, size = fontSize;
    if (shrinksToFit && width > 0) {
        float needed = TextLayout::Of(text, face, fontSize, lineSpacing, 0, column).Size().x * 1.01f;  // for rounding
        if (needed > width) size *= width / needed;
    }
    return TextLayout::Of(text, face, size, lineSpacing, width, column);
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
}

}

template struct Registered<engine::Label>;
