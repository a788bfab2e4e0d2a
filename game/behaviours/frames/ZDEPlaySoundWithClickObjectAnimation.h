#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// Beside a `ZDEClickObjectAnimation`: loops a sound from the press until a forward run ends or is reset.
class ZDEPlaySoundWithClickObjectAnimation : public ZDInteractive {
public:
    Ref<AudioClip> dancingSound;
    bool isPlaying = false;

    void HandleEndAnim(Object* sender);

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDEPlaySoundWithClickObjectAnimation>& type);
    friend TypeAccess;
};
