#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A fan that a tap switches. It stands still on the next day.
class ZDCWizardWallFan : public ZDBehaviour {
public:
    bool isOn = false;
    Ref<SpriteRenderer> offState, onState, onState2, onState3;  // the still fan, and three frames of its blades
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<ZDEInstantiateParticleSystem> psPos;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine PlayAnimation();
    void ShowOnly(int state);  // 0 is the still fan

    static void Describe(TypeBuilder<ZDCWizardWallFan>& type);
    friend TypeAccess;
};
