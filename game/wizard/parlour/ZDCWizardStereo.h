#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// Plays one of its tracks, by lot, over and over. It takes taps from `Play` until `Stop`.
class ZDCWizardStereo : public ZDBehaviour {
public:
    bool isOn = false;
    std::vector<Ref<AudioClip>> sounds;

    void Play();
    void Stop();
    void Silence();  // it still takes taps

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> psPos;
    Kit::Voice ac;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardStereo>& type);
    friend TypeAccess;
};
