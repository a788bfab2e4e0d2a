#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

class ZDEInstantiateParticleSystem;

/// The fire under a cauldron, which a tap lights and puts out. It is out after a load.
class ZDCFairyTreeCauldronFire : public ZDInteractive, public IFixture {
public:
    Ref<ZDEInstantiateParticleSystem> flamePos;
    bool onFire = false;

    void FireOn();
    void FireOff();

    int KeptState() const override { return onFire; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override { onFire = false; }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCFairyTreeCauldronFire>& type);
    friend TypeAccess;
};
