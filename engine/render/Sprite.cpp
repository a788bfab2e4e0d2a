#include "engine/render/Sprite.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"

namespace engine {

Vec2 Sprite::farthestReach;

Sprite* Sprite::Create(Texture* texture, const Rect& rectangle, Vec2 pivot, float pixelsPerUnit) {
    auto& sprite = static_cast<Sprite&>(Assets::Create(TypeOf<Sprite>()));
    sprite.CutOut(texture, rectangle, pivot, pixelsPerUnit);
    Assets::Finish(sprite);
    return &sprite;
}

void Sprite::CutOut(Texture* texture, const Rect& rectangle, Vec2 pivot, float pixelsPerUnit) {
    this->texture = texture;
    this->rectangle = rectangle;
    this->pivot = pivot;
    this->pixelsPerUnit = pixelsPerUnit;
    for (Vec2 corner : Corners())
        farthestReach = {std::max(farthestReach.x, std::fabs(corner.x)),
                         std::max(farthestReach.y, std::fabs(corner.y))};
}

static std::array<Vec2, 4> CornersBetween(Vec2 low, Vec2 high) { return {low, {high.x, low.y}, {low.x, high.y}, high}; }

std::array<Vec2, 4> Sprite::Corners() const {
    return CornersBetween(-pivot / pixelsPerUnit, (rectangle.Size() - pivot) / pixelsPerUnit);
}

std::array<Vec2, 4> Sprite::TextureCorners() const {
    if (!texture || texture->Width() <= 0 || texture->Height() <= 0) return {};
    float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    return CornersBetween({rectangle.x / width, rectangle.y / height},
                          {rectangle.Right() / width, rectangle.Top() / height});
}

void Sprite::FindParts(const Texture& texture, const Rect& part) {
    const std::span<const std::byte> pixels = texture.Bytes();
    if (pixels.empty() || texture.Format() != PixelFormat::Bytes || !texture.Holds(part)) return;
    const int left = static_cast<int>(part.x), bottom = static_cast<int>(part.y);
    auto alphaAt = [&](int x, int y) {
        return std::to_integer<int>(pixels[4 * static_cast<size_t>((bottom + y) * texture.Width() + left + x) + 3]);
    };
    const int width = static_cast<int>(part.width), height = static_cast<int>(part.height);
    opaqueParts = PartsWithInk(OpaqueInk, width, height, alphaAt);
    shownParts = PartsWithInk(LeastInk, width, height, alphaAt);
}

bool Sprite::Has(const PictureParts& parts, Vec2 place) const {
    const Vec2 pixel = place * pixelsPerUnit + pivot;
    const float column = pixel.x / rectangle.width * 16, row = pixel.y / rectangle.height * 16;
    return column >= 0 && column < 16 && row >= 0 && row < 16 &&
           (parts[static_cast<size_t>(row)] >> static_cast<int>(column) & 1);
}

void Sprite::Describe(TypeBuilder<Sprite>& type) {
    type.Name("Engine", "Sprite");
    type.Base<Asset>();
    type.Field("texture", &Sprite::texture);
    type.Field("rectangle", &Sprite::rectangle);
    type.Field("border", &Sprite::border);
    type.Field("pivot", &Sprite::pivot);
    type.Field("pixelsPerUnit", &Sprite::pixelsPerUnit);
}

}

template struct Registered<engine::Sprite>;
