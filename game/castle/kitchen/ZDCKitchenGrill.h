#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A grill whose knob turns at a tap, to light its fire or put it out.
class ZDCKitchenGrill : public ZDInteractive, public IFixture {
public:
    Ref<AudioClip> kingsRoomCampFireLoop, kitchenWheelOnOff;
    Ref<ZDEInstantiateParticleSystem> FireParticleSystem;
    Ref<SceneObject> wheel;  // the knob

    int KeptState() const override { return isClicked; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<ParticleSystem> sparcles;  // the first system at or below the flames' place
    Kit::Voice ac;
    bool isClicked = false;  // it burns

    void TurnWheel(float angle);

    static void Describe(TypeBuilder<ZDCKitchenGrill>& type);
    friend TypeAccess;
};
