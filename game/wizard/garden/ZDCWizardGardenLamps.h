#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A garden lamp that a tap switches.
class ZDCWizardGardenLamps : public ZDBehaviour, public IFixture {
public:
    Ref<SpriteRenderer> onState, offState;
    Ref<AudioClip> offSound, onSound;  // named after the state that the tap ends

    int KeptState() const override { return isOn; }
    void TakeUpState(int) override { Clickable_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOn = false;

    void ShowState();
    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardGardenLamps>& type);
    friend TypeAccess;
};
