#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// A toy train to carry about. One tap lets its chimney smoke, the next stops it.
class ZDCFairyTrainSmoke : public ZDInteractive {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;
    bool isOn = false;

protected:
    void Start() override { isOn = false; }
    void OnTapped(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyTrainSmoke>& type);
    friend TypeAccess;
};
