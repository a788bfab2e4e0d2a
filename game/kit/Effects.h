#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

class ZDEInstantiateParticleSystem;

// A prop's particle effects. A helper that is missing or holds no effect is ignored.
namespace Kit {

void PlayEffect(ZDEInstantiateParticleSystem* effect);     // harmless while it plays
void RestartEffect(ZDEInstantiateParticleSystem* effect);  // one more burst, also while it plays
void StopEffect(ZDEInstantiateParticleSystem* effect);     // live particles run out
void ClearEffect(ZDEInstantiateParticleSystem* effect);    // live particles vanish
bool IsEffectPlaying(ZDEInstantiateParticleSystem* effect);

// For all particle systems at and below the object, inactive ones too.
void TintEffects(SceneObject* object, const Color& color);  // of the particles to come
void SortEffects(SceneObject* object, int sortingLayer, int sortingOrder);

/// Plays a copy of an effect blueprint once, in front of everything. It is never saved and removes itself.
Ref<SceneObject> SpawnEffect(SceneObject* blueprint, Vec2 position, float scale = 1);

}
