#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A statue that sends out notes at a tap, and then rests for five seconds. Its effect has to end by itself.
class ZDCFairyKidStatutNotes : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyKidStatutNotes>& type);
    friend TypeAccess;
};
