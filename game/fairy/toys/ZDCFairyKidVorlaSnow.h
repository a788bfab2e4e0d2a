#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A carried toy that makes it snow when it is tapped, at most once in ten seconds.
class ZDCFairyKidVorlaSnow : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> vorlaSnow;
    bool canCastSnow = false;

protected:
    void Start() override { CanCastAgain(); }
    void OnTapped(Object* sender, Vec2 position) override;

private:
    void CanCastAgain() { canCastSnow = true; }

    static void Describe(TypeBuilder<ZDCFairyKidVorlaSnow>& type);
    friend TypeAccess;
};
