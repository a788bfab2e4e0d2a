#pragma once
#include "game/core/Engine.h"

// Sounds that play to their end and that nobody stops. For all others there is `Voice`. No clip, no sound.
namespace Kit {

void PlaySound(AudioClip* clip, float volume = 1);                            // equally loud everywhere
void PlaySoundAt(const Component& place, AudioClip* clip, float volume = 1);  // fades with the camera's distance

}
