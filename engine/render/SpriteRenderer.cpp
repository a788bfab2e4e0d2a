#include "engine/render/SpriteRenderer.h"
#include <algorithm>
#include <vector>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/Transform.h"

namespace engine {

void SpriteRenderer::Draw(Batch& batch) const {
    const Sprite* sprite = this->sprite;
    const Texture* texture = sprite ? sprite->texture.Get() : nullptr;
    if (!texture) return;
    auto corners = sprite->Corners();
    auto uv = sprite->TextureCorners();
    float x = flipX ? -1 : 1, y = flipY ? -1 : 1;
    if (liquid) batch.Fill(*liquid);
    batch.Quad({{corners[0].x * x, corners[0].y * y},
                {corners[1].x * x, corners[1].y * y},
                {corners[2].x * x, corners[2].y * y},
                {corners[3].x * x, corners[3].y * y}},
               {uv[0], uv[1], uv[2], uv[3]}, texture, color);
}

/// A point of the world as the sprite there counts it. Flat pictures have none.
static Vec2 PlaceInSprite(const Matrix& sprite, Vec2 point) {
    const Vec2 way = point - Vec2(sprite.at), x = sprite.x, y = sprite.y;
    return Vec2{way.x * y.y - way.y * y.x, x.x * way.y - x.y * way.x} / (x.x * y.y - x.y * y.x);
}

bool SpriteRenderer::IsOpaqueAt(Vec2 point) const { return Has(&Sprite::opaqueParts, OpaqueInk, point); }
bool SpriteRenderer::IsShownAt(Vec2 point) const { return Has(&Sprite::shownParts, LeastInk, point); }

bool SpriteRenderer::Has(PictureParts Sprite::*parts, float faintest, Vec2 point) const {
    const Vec2 place = PlaceInSprite(Place().World(), point);
    const Blend blend = sharedMaterial ? sharedMaterial->Blend() : Blend::Cover;
    if (!sprite || !sprite->texture || color.a * (sharedMaterial ? sharedMaterial->Tint().a : 1) <= faintest ||
        (blend != Blend::Cover && blend != Blend::Replace) ||
        !sprite->Has((*sprite).*parts, {flipX ? -place.x : place.x, flipY ? -place.y : place.y}))
        return false;
    if (liquid) {
        const Box box = WorldBounds();
        if (point.y > box.Min().y + box.Size().y * liquid->level) return false;
    }
    if (maskInteraction == MaskInteraction::None) return true;
    static std::vector<const SpriteMask*> masks;
    SpriteMask::FindAll(*this, masks);
    const bool isInside = std::ranges::any_of(masks, [&](const SpriteMask* mask) {
        return mask->sprite &&
               mask->sprite->Has(mask->sprite->opaqueParts, PlaceInSprite(mask->Place().World(), point));
    });
    return isInside == (maskInteraction == MaskInteraction::VisibleInside);
}

static void Describe(TypeBuilder<Liquid>& type) {
    type.Name("Engine", "Liquid");
    type.Field("level", &Liquid::level);
    type.Field("roundness", &Liquid::roundness);
}

void SpriteRenderer::Describe(TypeBuilder<SpriteRenderer>& type) {
    type.Name("Engine", "SpriteRenderer");
    type.Base<Renderer>();
    type.Field("sprite", &SpriteRenderer::sprite);
    type.Field("color", &SpriteRenderer::color);
    type.Field("flipX", &SpriteRenderer::flipX);
    type.Field("flipY", &SpriteRenderer::flipY);
    type.Field("liquid", &SpriteRenderer::liquid);
    type.Field("drawMode", &SpriteRenderer::drawMode);
    type.Field("tileMode", &SpriteRenderer::tileMode);
    type.Field("size", &SpriteRenderer::size);
    type.Field("adaptiveModeThreshold", &SpriteRenderer::adaptiveModeThreshold);
}

}

template struct Registered<engine::Liquid>;
template struct Registered<engine::SpriteRenderer>;
