#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A radio that a tap switches. It swings its antenna and plays one of its first three tunes, by lot.
class ZDCWizardRadio : public ZDBehaviour {
public:
    Ref<SceneObject> antenna;
    bool isOn = false;
    float rotateBy = 0;  // of the antenna, in whole turns
    std::vector<Ref<AudioClip>> sounds;

    void TurnOff();  // for whoever else wants to be heard

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<AudioClip> tune;
    Ref<ZDEInstantiateParticleSystem> particle;
    float antennaWhenOff = 0;  // degrees

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleBeforeSave();
    void HandleAfterLoad() { Sound(isOn); }
    void Sound(bool plays);
    Vec3 AntennaAngles() const { return {0, 0, antennaWhenOff + (isOn ? 360 * rotateBy : 0)}; }

    static void Describe(TypeBuilder<ZDCWizardRadio>& type);
    friend TypeAccess;
};
