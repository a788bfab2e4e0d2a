#pragma once
#include <vector>
#include "engine/audio/AudioClip.h"
#include "engine/audio/Mix.h"

namespace engine {

/// The audio device. It only listens: what plays and for how long, the sources know.
namespace Loudspeaker {
void Open();                  // never in a driven game; without a device the game is silent
void SetPaused(bool paused);  // with the app

/// What plays in this frame, with the sound that each voice reads. Both lists come back empty. Voices that
/// are missing now fade out within 5 ms, those that run out end by themselves.
void Play(std::vector<Voice>& voices, std::vector<AudioClip::Sound>& sounds);
}

}
