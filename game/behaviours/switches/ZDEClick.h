#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// An on/off switch, turned when the finger lifts: the animator shows "click" while on, else "Default".
class ZDEClick : public ZDInteractive {
public:
    bool singleState = true;  // stored only
    Ref<AudioClip> onSound;
    float onSoundVolume = 0;
    bool isLoop = false;  // the on sound goes on, at the object, until it is switched off
    Ref<AudioClip> offSound;
    float offSoundVolume = 0;
    float soundDistance = 0;  // stored only
    bool isOn = false;

    void PlayOnSound();
    void PlayOffSound();

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Kit::Voice aud;
    Ref<Animator> anim;

    void ShowState();

    static void Describe(TypeBuilder<ZDEClick>& type);
    friend TypeAccess;
};
