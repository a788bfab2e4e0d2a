#include "engine/render/ParticleRenderer.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Batch.h"
#include "engine/scene/SceneObject.h"

namespace engine {

namespace {
/// Half the picture's sides, and how far its middle is from the particle.
struct Spread {
    Vec2 right, up, middle;
};

Spread Upright(const Particle& particle, float half, float height) {
    const float turn = particle.angle * 0.0174532925f;
    const Vec2 right = Vec2{std::cos(turn), std::sin(turn)} * half;
    return {right, Vec2{-right.y, right.x} * height, {}};
}

/// From where it was a moment ago, but never from before its start.
Spread AlongItsWay(const Particle& particle, float half, float trail) {
    const Vec2 velocity = particle.velocity, way = velocity * std::min(trail, particle.age);
    const float speed = velocity.Length();
    const Vec2 ahead = speed > 0 ? velocity / speed : Vec2{0, 1};
    return {Vec2{ahead.y, -ahead.x} * half, (way + ahead * half) / 2, (ahead * half - way) / 2};
}
}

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
        const auto [right, up, middle] =
            trail > 0 ? AlongItsWay(particle, half, trail) : Upright(particle, half, height);
        const Vec2 at = Vec2(particle.position) + middle;
        if (!batch.MaySee({at, particle.position.z}, right.Length() + up.Length())) continue;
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
    type.Field("trail", &ParticleRenderer::trail);
}

}

template struct Registered<engine::ParticleRenderer>;
