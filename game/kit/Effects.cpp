#include "game/kit/Effects.h"
#include <algorithm>
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/kit/Objects.h"
#include "game/kit/ParticleScaler.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static Ref<ParticleSystem> SystemOf(ZDEInstantiateParticleSystem* effect) {
    return effect ? effect->ParticleSystem() : nullptr;
}

void Kit::PlayEffect(ZDEInstantiateParticleSystem* effect) {
    const Ref<ParticleSystem> system = SystemOf(effect);
    if (!system || system->IsPlaying()) return;
    if (system->loop || !ZDSharing::Instance().IsLoading) system->Play();  // what a load puts back does not burst again
}

void Kit::RestartEffect(ZDEInstantiateParticleSystem* effect) {
    StopEffect(effect);
    PlayEffect(effect);
}

void Kit::StopEffect(ZDEInstantiateParticleSystem* effect) {
    if (Ref<ParticleSystem> system = SystemOf(effect)) system->Stop();
}

void Kit::ClearEffect(ZDEInstantiateParticleSystem* effect) {
    StopEffect(effect);
    if (Ref<ParticleSystem> system = SystemOf(effect)) system->Clear();
}

bool Kit::IsEffectPlaying(ZDEInstantiateParticleSystem* effect) {
    Ref<ParticleSystem> system = SystemOf(effect);
    return system && system->IsPlaying();
}

void Kit::TintEffects(SceneObject* object, const Color& color) {
    EachBelow<ParticleSystem>(object, Inactive::Include, [&](ParticleSystem& system) { system.color = color; });
}

void Kit::SortEffects(SceneObject* object, int sortingLayer, int sortingOrder) {
    EachBelow<ParticleRenderer>(object, Inactive::Include, [&](ParticleRenderer& renderer) {
        renderer.sortingLayer = sortingLayer;
        renderer.sortingOrder = sortingOrder;
    });
}

Ref<SceneObject> Kit::SpawnEffect(SceneObject* blueprint, Vec2 position, float scale) {
    if (!blueprint) return nullptr;
    SceneObject& copy = Copy(*blueprint, {position, 0}, blueprint->Place().Angles());
    NeverSave(&copy);
    if (Ref<ParticleScaler> scaler = copy.Get<ParticleScaler>()) scaler->Scale(scale);
    SortEffects(&copy, IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_DRAGGABLE), 32767);
    float seconds = 0;
    EachBelow<ParticleSystem>(&copy, Inactive::Skip, [&](ParticleSystem& system) {
        system.loop = false;
        system.Play(false);
        seconds = std::max(seconds, system.duration + std::max(system.lifetime.min, system.lifetime.max));
    });
    DestroyAfter(&copy, seconds);
    return &copy;
}
