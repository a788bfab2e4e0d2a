#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Candles that a tap lights and puts out.
class ZDCVelmiraChandelier : public ZDInteractive {
public:
    bool isOn = false;
    Ref<Transform> lightParent;         // its first child has the unlit pictures, its second the lit ones
    Ref<Transform> fireParticleParent;  // has the flames below it
    Ref<AudioClip> onSound, offSound;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void ShowState();

    static void Describe(TypeBuilder<ZDCVelmiraChandelier>& type);
    friend TypeAccess;
};
