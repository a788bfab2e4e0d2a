#include "engine/ui/Picture.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Batch.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

namespace engine {

void Picture::SetNativeSize() {
    if (!sprite) return;
    UIRectangle& rectangle = *Owner().Get<UIRectangle>();
    rectangle.SetSize(Axis::X, sprite->rectangle.width);
    rectangle.SetSize(Axis::Y, sprite->rectangle.height);
}

void Picture::Paint(Batch& batch, const Rect& whole, const Color& color) const {
    const Sprite* sprite = this->sprite;
    const Texture* texture = sprite ? sprite->texture.Get() : nullptr;
    if (sprite && !texture) return;
    Rect area = whole;
    if (keepAspect && sprite && sprite->rectangle.width > 0 && sprite->rectangle.height > 0) {
        Vec2 size = sprite->rectangle.Size() *
                    std::min(area.width / sprite->rectangle.width, area.height / sprite->rectangle.height);
        Vec2 low = area.Center() - size / 2;
        area = {low.x, low.y, size.x, size.y};
    }
    float share = std::clamp(fillAmount, 0.f, 1.f), right = area.x + area.width * share;
    auto uv = sprite ? sprite->TextureCorners() : std::array<Vec2, 4>{};
    batch.Quad({{area.x, area.y}, {right, area.y}, {area.x, area.Top()}, {right, area.Top()}},
               {uv[0], uv[0] + (uv[1] - uv[0]) * share, uv[2], uv[2] + (uv[3] - uv[2]) * share}, texture, color);
}

void Picture::Describe(TypeBuilder<Picture>& type) {
    type.Name("Engine", "Picture");
    type.Base<Graphic>();
    type.Field("sprite", &Picture::sprite);
    type.Field("keepAspect", &Picture::keepAspect);
    type.Field("fillAmount", &Picture::fillAmount);
    type.Method("SetNativeSize", &Picture::SetNativeSize);
}

}

template struct Registered<engine::Picture>;
