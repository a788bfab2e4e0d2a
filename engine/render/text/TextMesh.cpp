#include "engine/render/text/TextMesh.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/gl/Batch.h"
#include "engine/render/text/Font.h"

namespace engine {

void TextMesh::Draw(Batch& batch) const {
    float em = static_cast<float>(fontSize) * characterSize / 100;
    const TextLayout& layout = TextLayout::Of(text, font ? *font : Font::Standard(), em, lineSpacing, 0, alignment);
    Vec2 size = layout.Size();
    int column = static_cast<int>(anchor) % 3, row = static_cast<int>(anchor) / 3;
    layout.Draw(batch, {-size.x * static_cast<float>(column) / 2, size.y * static_cast<float>(row) / 2}, color);
}

static void Describe(TypeBuilder<TextAnchor>& type) {
    type.Name("Engine", "TextAnchor");
    const char* names[] = {"UpperLeft",   "UpperCenter", "UpperRight",  "MiddleLeft", "MiddleCenter",
                           "MiddleRight", "LowerLeft",   "LowerCenter", "LowerRight"};
    for (int i = 0; i < 9; ++i) type.Choice(names[i], static_cast<TextAnchor>(i));
}

static void Describe(TypeBuilder<TextAlignment>& type) {
    type.Name("Engine", "TextAlignment");
    type.Choice("Left", TextAlignment::Left);
    type.Choice("Center", TextAlignment::Center);
    type.Choice("Right", TextAlignment::Right);
}

void TextMesh::Describe(TypeBuilder<TextMesh>& type) {
    type.Name("Engine", "TextMesh");
    type.Base<Renderer>();
    type.Field("text", &TextMesh::text);
    type.Field("offsetZ", &TextMesh::offsetZ);
    type.Field("characterSize", &TextMesh::characterSize);
    type.Field("lineSpacing", &TextMesh::lineSpacing);
    type.Field("anchor", &TextMesh::anchor);
    type.Field("alignment", &TextMesh::alignment);
    type.Field("tabSize", &TextMesh::tabSize);
    type.Field("fontSize", &TextMesh::fontSize);
    type.Field("fontStyle", &TextMesh::fontStyle);
    type.Field("richText", &TextMesh::richText);
    type.Field("font", &TextMesh::font);
    type.Field("color", &TextMesh::color);
}

}

template struct Registered<engine::TextAnchor>;
template struct Registered<engine::TextAlignment>;
template struct Registered<engine::TextMesh>;
