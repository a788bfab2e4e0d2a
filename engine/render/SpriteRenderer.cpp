#include "engine/render/SpriteRenderer.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"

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
