#include "engine/ui/TexturePicture.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"

namespace engine {

void TexturePicture::Paint(Batch& batch, const Rect& area, const Color& color) const {
    if (!texture) return;
    batch.Quad({{area.x, area.y}, {area.Right(), area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}},
               {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, texture, color);
}

void TexturePicture::Describe(TypeBuilder<TexturePicture>& type) {
    type.Name("Engine", "TexturePicture");
    type.Base<Graphic>();
    type.Field("texture", &TexturePicture::texture);
}

}

template struct Registered<engine::TexturePicture>;
