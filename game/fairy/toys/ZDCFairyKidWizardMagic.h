#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A toy wizard who casts sparks and fire at a tap, and then rests for five seconds. His effects have to end by
/// themselves.
class ZDCFairyKidWizardMagic : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos, psPosFire;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyKidWizardMagic>& type);
    friend TypeAccess;
};
