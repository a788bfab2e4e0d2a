#include "engine/render/ParticleRenderer.h"
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"

namespace engine {

static float OverLife(const AnimationCurve& curve, const Particle& particle) {
    return curve.keys.empty() ? 1 : curve.At(particle.age / particle.lifetime);
}

void ParticleRenderer::Draw(Batch& batch) const {
    if (!system) system = Owner().Get<ParticleSystem>();
    if (!system || std::as_const(*system).Particles().empty()) return;
    const Sprite* sprite = system->sprite;
    const Texture* texture = sprite           ? sprite->texture.Get()
                             : sharedMaterial ? sharedMaterial->Picture().texture.Get()
                                              : nullptr;
    std::array<Vec2, 4> uv =
        sprite ? sprite->TextureCorners() : std::array<Vec2, 4>{Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    float height = sprite ? sprite->rectangle.height / sprite->rectangle.width : 1;
    batch.GoToWorld();
    for (const Particle& particle : std::as_const(*system).Particles()) {
        float half = particle.size * OverLife(system->sizeOverLife, particle) / 2;
        if (!batch.MaySee(particle.position, std::fabs(half) * (1 + height))) continue;
        float turn = particle.angle * 0.0174532925f;
        Vec2 right = Vec2{std::cos(turn), std::sin(turn)} * half, up = Vec2{-right.y, right.x} * height;
        Vec2 at = particle.position;
        Color color = particle.color;
        color.a *= OverLife(system->alphaOverLife, particle);
        batch.Quad({at - right - up, at + right - up, at - right + up, at + right + up}, {uv[0], uv[1], uv[2], uv[3]},
                   texture, color);
    }
}

void ParticleRenderer::Describe(TypeBuilder<ParticleRenderer>& type) {
    type.Name("Engine", "ParticleRenderer");
    type.Base<Renderer>();
    type.Requires<ParticleSystem>();
}

}

template struct Registered<engine::ParticleRenderer>;
