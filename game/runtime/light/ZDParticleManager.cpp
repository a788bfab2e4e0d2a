#include "game/runtime/light/ZDParticleManager.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void ZDParticleManager::Wake() {
    Instance = this;
    for (const Ref<ParticleSystem>& system : particles)
        if (system) {
            system->playOnWake = false;  // it may wake after this, and would be taken from the start
            system->Pause();
            system->Clear();
        }
}

int ZDParticleManager::GetFreeParticleIndex(Material* material) {
    for (size_t i = 0; i < particles.size(); i += 2) {
        if (!particles[i] || !particles[i]->IsPaused()) continue;
        particles[i]->Play();
        if (Ref<ParticleRenderer> renderer = particles[i]->Owner().Get<ParticleRenderer>())
            renderer->sharedMaterial = material;
        return static_cast<int>(i);
    }
    return -1;
}

Ref<ParticleSystem> ZDParticleManager::GetFreeParticle(Material* material, int sortingOrder) {
    int index = GetFreeParticleIndex(material);
    if (index < 0) return nullptr;
    Ref<ParticleSystem> system = particles[static_cast<size_t>(index)];
    if (Ref<ParticleRenderer> renderer = system->Owner().Get<ParticleRenderer>()) {
        renderer->sortingOrder = sortingOrder;
        renderer->sortingLayer = SortingLayers::Number("S_INTERACTIVE");
    }
    return system;
}

void ZDParticleManager::ResetParticle(int index) {
    if (index < 0 || index >= static_cast<int>(particles.size()) || !particles[static_cast<size_t>(index)]) return;
    ParticleSystem& system = *particles[static_cast<size_t>(index)];
    system.Place().SetWorldPosition(_oldPos);
    system.Pause();
    system.Clear();
}

void ZDParticleManager::ResetParticle(ParticleSystem* particle) {
    auto found = std::find_if(particles.begin(), particles.end(),
                              [&](const auto& each) { return each && each.Get() == particle; });
    if (found != particles.end()) ResetParticle(static_cast<int>(found - particles.begin()));
}

void ZDParticleManager::Describe(TypeBuilder<ZDParticleManager>& type) {
    type.Name("Game", "ZDParticleManager");
    type.Base<Component>();
    type.Field("particles", &ZDParticleManager::particles);
}
template struct Registered<ZDParticleManager>;
