#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDEInstantiateParticleSystem;

/// What a tape player shows: its door, with the states "Open" and "Close", and its speakers, with "Play" and "Default".
class ZDEGrandparentsCassettePlayerSprites : public Component {
public:
    Ref<Animator> door, speaker;
    Ref<ZDEInstantiateParticleSystem> part1, part2;
    Ref<AudioClip> openSound, closeSound, playSound;
    bool isSoundPlaying = false;  // the door has sounded since it was last closed

    void OpenDoor();  // may be called in every frame
    void CloseDoor();
    void PlaySpeaker();
    void ShowPlaying();  // as `PlaySpeaker` does, without the sound
    void StopSpeaker();

private:
    static void Describe(TypeBuilder<ZDEGrandparentsCassettePlayerSprites>& type);
    friend TypeAccess;
};
