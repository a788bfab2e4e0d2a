#include "engine/ui/Picture.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"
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
    if (sprite && border > 0) return PaintFrame(batch, whole, color);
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

void Picture::PaintFrame(Batch& batch, const Rect& area, const Color& color) const {
    auto cuts = [](float from, float to, float edge) { return std::array{from, from + edge, to - edge, to}; };
    auto uv = sprite->TextureCorners();
    float edge = std::min({border, area.width / 2, area.height / 2});
    auto x = cuts(area.x, area.Right(), edge), y = cuts(area.y, area.Top(), edge);
    auto u = cuts(uv[0].x, uv[3].x, (uv[3].x - uv[0].x) * border / sprite->rectangle.width);
    auto v = cuts(uv[0].y, uv[3].y, (uv[3].y - uv[0].y) * border / sprite->rectangle.height);
    for (size_t j = 0; j < 3; ++j)
        for (size_t i = 0; i < 3; ++i)
            batch.Quad({{x[i], y[j]}, {x[i + 1], y[j]}, {x[i], y[j + 1]}, {x[i + 1], y[j + 1]}},
                       {{u[i], v[j]}, {u[i + 1], v[j]}, {u[i], v[j + 1]}, {u[i + 1], v[j + 1]}}, sprite->texture,
                       color);
}

void Picture::Describe(TypeBuilder<Picture>& type) {
    type.Name("Engine", "Picture");
    type.Base<Graphic>();
    type.Field("sprite", &Picture::sprite);
    type.Field("keepAspect", &Picture::keepAspect);
    type.Field("fillAmount", &Picture::fillAmount);
    type.Field("border", &Picture::border);
    type.Method("SetNativeSize", &Picture::SetNativeSize);
}

}

template struct Registered<engine::Picture>;
