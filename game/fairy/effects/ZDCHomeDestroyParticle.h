#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// The burst of a popped particle: it is heard, and removes itself.
class ZDCHomeDestroyParticle : public ZDBehaviour {
public:
    Ref<AudioClip> sound;

    void DestroyMe(float delay);

private:
    static void Describe(TypeBuilder<ZDCHomeDestroyParticle>& type);
    friend TypeAccess;
};
