#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A toilet whose water drains and comes back at a flush; meanwhile nobody can sit down. The water is a tilted sprite
/// that the camera's near plane cuts, so its depth decides how high it stands: 0.69 at the most.
class ZDCWizardToiletFlushj : public ZDBehaviour {
public:
    Ref<Transform> waterSprite;
    Ref<BoxCollider> charScoketBc2d;  // of the seat
    Ref<AudioClip> flushSound;

    void FlushTheToilet();

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> psPos;

    Routine WaterFallFadeOut();
    Routine WaterFallFadeIn();
    void SetWaterDepth(float z);

    static void Describe(TypeBuilder<ZDCWizardToiletFlushj>& type);
    friend TypeAccess;
};
