#include "engine/ui/TexturePicture.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Batch.h"
#include "engine/render/Texture.h"

namespace engine {

void TexturePicture::Draw(Batch& batch) const {
    if (!texture) return;
    Rect area = Area();
    batch.Quad({{area.x, area.y}, {area.Right(), area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}},
               {{0, 0}, {1, 0}, {0, 1}, {1, 1}}, texture, ShownColor());
}

void TexturePicture::Describe(TypeBuilder<TexturePicture>& type) {
    type.Name("Engine", "TexturePicture");
    type.Base<Graphic>();
    type.Field("texture", &TexturePicture::texture);
}

}

template struct Registered<engine::TexturePicture>;
