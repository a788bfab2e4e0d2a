#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// A fire whose strength is the size of the particles at and below its object. It is dark after every start and load
/// until somebody lights it. Its box collider, by which an extinguisher finds it, is on while it burns.
/// Each step changes the strength once for every particle system.
class ZDEFire : public ZDBehaviour {
public:
    Delegate OnFireEnd;
    Delegate OnFireStart;  // has grown to its full size
    float fireHealth = 1;  // a dead fire keeps its last value above 0
    float extinguishSpeed = 0.01f;
    Ref<ParticleSystem> smokeParticle;
    bool resetFire = false;  // grows back when it was sprayed but not put out
    float fireresetDelay = 0;
    Ref<AudioClip> sound;

    void FireUp();
    void Extinguish();           // one step
    void StopFire(float speed);  // dies down, a step every 0.2 s
    void RestartFire();
    void PutOut();  // at once and without an event, for a fire whose fuel has gone
    void SetFireParent(ZDEFire* fire) { parent = fire; }
    Ref<ZDEFire> Parent() const { return parent; }

protected:
    void Start() override { Prepare(); }

private:
    std::vector<Ref<ParticleSystem>> particles;
    bool isPrepared = false;  // its owner may light it before its own start
    Ref<ZDEFire> parent;
    Kit::Voice aud;

    void Prepare();
    bool Lower(float step);  // false when that ended the fire
    Routine YFireUp();
    Routine YStopFire(float speed);
    Routine YRestartFire();

    static void Describe(TypeBuilder<ZDEFire>& type);
    friend TypeAccess;
};
