#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A lamp with a lit and a dark look, which every tap swaps.
class ZDCGenericOnOffLights : public ZDInteractive {
public:
    bool isOn = false;  // as it is drawn at the start
    Ref<SceneObject> lightGoOn, lightGoOff;
    Ref<AudioClip> lampOff, lampon;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDCGenericOnOffLights>& type);
    friend TypeAccess;
};
