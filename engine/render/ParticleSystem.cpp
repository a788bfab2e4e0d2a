#include "engine/render/ParticleSystem.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

static std::vector<ParticleSystem*> activeSystems;

ParticleSystem::~ParticleSystem() { std::erase(activeSystems, this); }

void ParticleSystem::OnEnabled() {
    if (!std::exchange(isSeeded, true)) {  // the same in every run, but not for every puff
        Vec3 at = Place().World().at;
        chance = Random(static_cast<uint32_t>(std::lround(at.x * 100) * 7919 + std::lround(at.y * 100) * 104729 +
                                              static_cast<long>(Owner().name.size())));
    }
    activeSystems.push_back(this);
    if (playOnWake) Play(false);
}

void ParticleSystem::OnDisabled() {
    std::erase(activeSystems, this);
    Stop(false);
    Clear(false);
}

template <class F> void ParticleSystem::Each(bool below, F act) {
    act(*this);
    if (!below) return;
    for (auto& system : Owner().AllBelow<ParticleSystem>())
        if (system != this) act(*system);
}

void ParticleSystem::Play(bool below) {
    Each(below, [](ParticleSystem& system) {
        if (!system.isPlaying) system.time = system.owed = 0;
        system.isPlaying = true;
        system.isPaused = false;
    });
}

void ParticleSystem::Stop(bool below) {
    Each(below, [](ParticleSystem& system) { system.isPlaying = false; });
}

void ParticleSystem::Clear(bool below) {
    Each(below, [](ParticleSystem& system) { system.particles.clear(); });
}

void ParticleSystem::Pause(bool below) {
    Each(below, [](ParticleSystem& system) { system.isPaused = true; });
}

void ParticleSystem::AdvanceAll() {
    for (ParticleSystem* system : activeSystems)
        if (!system->isPaused) system->Advance();
}

void ParticleSystem::Advance() {
    constexpr float step = Clock::FrameTime;
    std::erase_if(particles, [](Particle& p) {
        p.age += step;
        p.velocity.y -= p.fall * step;
        p.velocity *= std::max(0.f, 1 - p.drag * step);
        p.position += p.velocity * step;
        p.angle += p.spin * step;
        return p.age > p.lifetime - step / 10;  // a sum of floats is never exact
    });
    if (isPlaying) AdvanceRound();
}

void ParticleSystem::AdvanceRound() {
    float before = time;
    time += Clock::FrameTime;
    if (emits) {
        owed += rate * Clock::FrameTime;
        int due = static_cast<int>(owed + 1e-3f);
        owed -= static_cast<float>(due);
        for (const ParticleBurst& burst : bursts)
            if (burst.time >= before && burst.time < time) due += burst.count;
        Emit(due);
    }
    if (time < duration - Clock::FrameTime / 10) return;
    time = 0;
    isPlaying = loop;
}

/// In the emitter's own space.
Vec3 ParticleSystem::FindStart() {
    if (shape == ParticleShape::Edge) return {chance.Between(-radius, radius), 0, 0};
    if (shape == ParticleShape::Circle) return {chance.InCircle() * radius, 0};
    int triangles = shape == ParticleShape::Mesh && mesh ? static_cast<int>(mesh->triangles.size() / 3) : 0;
    if (triangles == 0) return {};
    const int* corners = &mesh->triangles[static_cast<size_t>(chance.Below(0, triangles)) * 3];
    float a = chance.Value(), b = chance.Value();
    if (a + b > 1) {
        a = 1 - a;
        b = 1 - b;
    }
    const auto& points = mesh->points;
    return points[corners[0]] * (1 - a - b) + points[corners[1]] * a + points[corners[2]] * b;
}

void ParticleSystem::Emit(int count) {
    const Matrix& place = Place().World();
    for (int i = 0; i < count; ++i) {
        Particle& p = particles.emplace_back();
        p.position = place.ToWorld(FindStart());
        float aside = chance.Between(-spread, spread) * 0.0174532925f;
        Vec3 direction = place.x.Normalized() * std::sin(aside) + place.y.Normalized() * std::cos(aside);
        p.velocity = direction * chance.Between(speed.min, speed.max) + velocity;
        p.size = chance.Between(size.min, size.max);
        p.lifetime = chance.Between(lifetime.min, lifetime.max);
        p.fall = gravity * 9.81f;
        p.color = color.first + (color.second - color.first) * chance.Value();
        if (!palette.empty()) {
            Color own = palette[static_cast<size_t>(chance.Below(0, static_cast<int>(palette.size())))];
            p.color = {p.color.r * own.r, p.color.g * own.g, p.color.b * own.b, p.color.a * own.a};
        }
        p.angle = angle.min == angle.max ? angle.min : chance.Between(angle.min, angle.max);
        p.spin = spin.min == spin.max ? spin.min : chance.Between(spin.min, spin.max);
        p.drag = drag;
    }
}

static void Describe(TypeBuilder<ParticleRange>& type) {
    type.Name("Engine", "ParticleRange");
    type.Field("min", &ParticleRange::min);
    type.Field("max", &ParticleRange::max);
}

static void Describe(TypeBuilder<ParticleColors>& type) {
    type.Name("Engine", "ParticleColors");
    type.Field("first", &ParticleColors::first);
    type.Field("second", &ParticleColors::second);
}

static void Describe(TypeBuilder<ParticleBurst>& type) {
    type.Name("Engine", "ParticleBurst");
    type.Field("time", &ParticleBurst::time);
    type.Field("count", &ParticleBurst::count);
}

static void Describe(TypeBuilder<ParticleShape>& type) {
    type.Name("Engine", "ParticleShape");
    type.Choice("Point", ParticleShape::Point);
    type.Choice("Edge", ParticleShape::Edge);
    type.Choice("Mesh", ParticleShape::Mesh);
    type.Choice("Circle", ParticleShape::Circle);
}

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type) {
    type.Name("Engine", "ParticleSystem");
    type.Base<Component>();
    type.Field("duration", &ParticleSystem::duration);
    type.Field("loop", &ParticleSystem::loop);
    type.Field("playOnWake", &ParticleSystem::playOnWake);
    type.Field("emits", &ParticleSystem::emits);
    type.Field("rate", &ParticleSystem::rate);
    type.Field("bursts", &ParticleSystem::bursts);
    type.Field("lifetime", &ParticleSystem::lifetime);
    type.Field("speed", &ParticleSystem::speed);
    type.Field("size", &ParticleSystem::size);
    type.Field("color", &ParticleSystem::color);
    type.Field("palette", &ParticleSystem::palette);
    type.Field("angle", &ParticleSystem::angle);
    type.Field("spin", &ParticleSystem::spin);
    type.Field("drag", &ParticleSystem::drag);
    type.Field("gravity", &ParticleSystem::gravity);
    type.Field("velocity", &ParticleSystem::velocity);
    type.Field("shape", &ParticleSystem::shape);
    type.Field("radius", &ParticleSystem::radius);
    type.Field("spread", &ParticleSystem::spread);
    type.Field("mesh", &ParticleSystem::mesh);
    type.Field("sprite", &ParticleSystem::sprite);
    type.Field("sizeOverLife", &ParticleSystem::sizeOverLife);
    type.Field("alphaOverLife", &ParticleSystem::alphaOverLife);
    type.Field("subEmitters", &ParticleSystem::subEmitters);
    type.Method("Play", &ParticleSystem::PlayAll);
    type.Method("Stop", &ParticleSystem::StopAll);
}

}

template struct Registered<engine::ParticleRange>;
template struct Registered<engine::ParticleColors>;
template struct Registered<engine::ParticleBurst>;
template struct Registered<engine::ParticleShape>;
template struct Registered<engine::ParticleSystem>;
