#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A pearl that glows while a finger rests on it. Its clickable must not act as background.
class ZDCFairyKidPearlGlow : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyKidPearlGlow>& type);
    friend TypeAccess;
};
