#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A patch of dust with a hover region: a duster wipes it away, and it grows back.
/// Its box collider is off from the wipe until it has regrown, which is also how a save remembers the wipe.
class ZDEDust : public ZDBehaviour {
public:
    float respawnTimer = 5;            // seconds from the end of a wipe to the regrowth
    bool infinite = false;             // is never wiped away
    float speed = 5;                   // of fading and regrowth
    Ref<ParticleSystem> dustParticle;  // may be none; a duster moves it along

    void Dust();
    void Respawn();

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> sprite;
    Ref<BoxCollider> box;

    Routine YDust();
    Routine YRespawn();

    static void Describe(TypeBuilder<ZDEDust>& type);
    friend TypeAccess;
};
