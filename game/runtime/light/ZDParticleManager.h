#pragma once
#include <vector>
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Lends paused particle systems. Only every second one of the list is ever lent.
class ZDParticleManager : public Component {
public:
    static inline Ref<ZDParticleManager> Instance;

    std::vector<Ref<ParticleSystem>> particles;

    Ref<ParticleSystem> GetFreeParticle(Material* material, int sortingOrder);
    int GetFreeParticleIndex(Material* material);  // -1: none is free
    void ResetParticle(int index);                 // gives it back
    void ResetParticle(ParticleSystem* particle);

protected:
    void Wake() override;

private:
    Vec3 _oldPos{-20, -20, 0};  // out of sight

    static void Describe(TypeBuilder<ZDParticleManager>& type);
    friend TypeAccess;
};
