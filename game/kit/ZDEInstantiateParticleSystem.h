#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// How a prop owns a particle effect: on an empty child where the effect shall appear, it makes a scaled and
/// tinted copy of a blueprint when it wakes. Saves hold no particles, so in saved content there is no other way.
/// `game/kit/Effects.h` plays and stops it.
class ZDEInstantiateParticleSystem : public ZDBehaviour {
public:
    Ref<SceneObject> particleBlueprint;
    float particleScale = 1;
    bool playOnAwake = false;  // and whenever it is shown again
    bool zeroRotation = false;
    bool isPlaying = false;  // free for its users
    bool applyToChildren = false;
    std::vector<Color> childrenColors;  // of the second, third, ... system; all zero or missing: `color`
    Color color;                        // of the first system; all zero: nothing is tinted
    Ref<engine::ParticleSystem> particleSys;

    Ref<engine::ParticleSystem> ParticleSystem() const { return particleSys; }  // none without a blueprint
    void SetParticleSystem(engine::ParticleSystem* system);

protected:
    void Wake() override;
    void OnEnabled() override;

private:
    // For bound calls and clip events: content cannot name the copy.
    void Play();
    void Stop();

    void MakeCopy();
    void Tint();

    static void Describe(TypeBuilder<ZDEInstantiateParticleSystem>& type);
    friend TypeAccess;
};
