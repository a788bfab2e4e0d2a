#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// The pool's waterfall and whirlpool. They always start off.
class ZDCBathRoomWaterfall : public ZDBehaviour {
public:
    Ref<AudioClip> bathroomWhaterRunning;
    Ref<ZDEInstantiateParticleSystem> waterParticleInstantiate, jacuzziParticleInstantiate;

    void PlayWaterfall();
    void StopWaterfall();

protected:
    void Start() override;

private:
    Kit::Voice audioController;

    static void Describe(TypeBuilder<ZDCBathRoomWaterfall>& type);
    friend TypeAccess;
};
