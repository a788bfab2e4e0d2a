#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// The tap of the castle's sink. Its water comes half a second after the handle has turned, and stops half a second
/// before it turns back.
class ZDCKitchenTap : public ZDInteractive, public IFixture {
public:
    Ref<SceneObject> tapHandle;
    Ref<AudioClip> bathroomSinkLoop;

    int KeptState() const override { return tapOn; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    Ref<ZDEInstantiateParticleSystem> waterFlowParticle;  // on its own object
    bool tapOn = false;

    void PlayHandleanimationOn(float angle);
    Routine WaterOnAnimation();
    Routine WaterOffAnimation();

    static void Describe(TypeBuilder<ZDCKitchenTap>& type);
    friend TypeAccess;
};
