#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A jewel that trembles and sparkles at every tap.
class ZDCWizardJewelHeart : public ZDBehaviour {
public:
    Ref<AudioClip> sound;
    float shakeBy = 0;  // degrees
    float scaleBy = 0;

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> particle;
    Vec3 restingAngles, restingScale;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardJewelHeart>& type);
    friend TypeAccess;
};
