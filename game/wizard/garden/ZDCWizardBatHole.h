#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A hole in which a pair of eyes, its own renderer, shows now and then. A tap sends the bats out.
class ZDCWizardBatHole : public ZDBehaviour {
public:
    Ref<AudioClip> batsSound;

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> sr;
    Ref<ZDEInstantiateParticleSystem> psPos;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine Blink();

    static void Describe(TypeBuilder<ZDCWizardBatHole>& type);
    friend TypeAccess;
};
