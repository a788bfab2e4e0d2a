#include "game/fairy/effects/ZDCHomeOnClickParticle.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/fairy/effects/ZDCHomeDestroyParticle.h"
#include "game/kit/Lists.h"

void ZDCHomeOnClickParticle::Start() {
    ps = Owner().Below<ParticleSystem>();
    Listen();
}

void ZDCHomeOnClickParticle::EnableListener(float delay) {
    StopRoutines();
    if (!isEnabled) StartRoutine(SetListener(delay));
}

void ZDCHomeOnClickParticle::DisableListener(float delay) {
    StopRoutines();
    if (isEnabled) StartRoutine(SetListener(delay));
}

void ZDCHomeOnClickParticle::ModifyListener(float delay) {
    StopRoutines();
    StartRoutine(SetListener(delay));
}

Routine ZDCHomeOnClickParticle::SetListener(float delay) {
    co_await Seconds(delay);
    isEnabled = !isEnabled;
    Listen();
}

void ZDCHomeOnClickParticle::Listen() {
    auto& presses = ZDCameraManager::Instance()->onPointerDown;
    if (isEnabled) presses.AddOnce(this, &ZDCHomeOnClickParticle::HandlePointerDown);
    else presses.Remove(this, &ZDCHomeOnClickParticle::HandlePointerDown);
}

void ZDCHomeOnClickParticle::HandlePointerDown(Vec2 position) {
    if (!ps) return;
    std::vector<engine::Particle>& particles = ps->Particles();
    // The particle that moves up into the place of a popped one waits for the next touch.
    for (size_t i = 0; i < particles.size(); ++i) {
        engine::Particle particle = particles[i];
        float growth = ps->sizeOverLife.keys.empty() ? 1 : ps->sizeOverLife.At(particle.age / particle.lifetime);
        if ((Vec2{particle.position.x, particle.position.y} - position).Length() > particle.size * growth / 2) continue;
        particles.erase(particles.begin() + static_cast<long>(i));
        Burst(particle.position);
    }
}

void ZDCHomeOnClickParticle::Burst(Vec3 position) {
    Ref<ParticleSystem> model = Kit::At(ps->subEmitters, 0);
    if (!model) return;
    model->emits = true;
    SceneObject& copy = Copy(model->Owner(), position, {}, &Owner());
    Destroy(copy.Get<ZDIdentifier>());
    copy.SetActive(true);
    Ref<ParticleSystem> burst = copy.Get<ParticleSystem>();
    burst->Play();
    if (auto remover = copy.Get<ZDCHomeDestroyParticle>()) remover->DestroyMe(burst->duration);
    else DestroyAfter(&copy, burst->duration);
}

void ZDCHomeOnClickParticle::Describe(TypeBuilder<ZDCHomeOnClickParticle>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCHomeOnClickParticle");
    type.Base<ZDBehaviour>();
    type.Field("isEnabled", &ZDCHomeOnClickParticle::isEnabled);
    type.Method("EnableListener", &ZDCHomeOnClickParticle::EnableListener);
    type.Method("DisableListener", &ZDCHomeOnClickParticle::DisableListener);
    type.Method("ModifyListener", &ZDCHomeOnClickParticle::ModifyListener);
}
template struct Registered<ZDCHomeOnClickParticle>;
