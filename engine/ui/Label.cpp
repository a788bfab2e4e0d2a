#include "engine/ui/Label.h"
#include "engine/core/Letters.h"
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
    if (float size = fittingSize(text); size >= smallest)
        return TextLayout::Of(text, face, size, lineSpacing, width, column);
    const auto beginning = [&](size_t letters) { return std::string(Letters::First(text, letters)) + "…"; };
    size_t fitting = 0;
    for (size_t tooMany = text.size(); tooMany > fitting + 1;) {
        const size_t middle = (fitting + tooMany) / 2;
        (fittingSize(beginning(middle)) < smallest ? tooMany : fitting) = middle;
    }
    const std::string line = beginning(fitting);
    return TextLayout::Of(line, face, fittingSize(line), lineSpacing, width, column);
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
