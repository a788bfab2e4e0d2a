#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A garden lamp that a tap switches. It is dark whenever the scene starts.
class ZDCWizardGardenLamps : public ZDBehaviour {
public:
    Ref<SpriteRenderer> onState, offState;
    Ref<AudioClip> offSound, onSound;  // named after the state that the tap ends

protected:
    void Start() override;

private:
    bool isOn = false;

    void ShowState();
    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardGardenLamps>& type);
    friend TypeAccess;
};
