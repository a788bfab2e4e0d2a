#pragma once
#include <vector>
#include "engine/audio/AudioClip.h"
#include "engine/audio/Mix.h"

namespace engine {

/// The audio device. It only listens: what plays and for how long, the sources know.
namespace Loudspeaker {
void Open();                  // never in a driven game; without a device the game is silent
void SetPaused(bool paused);  // with the app

/// What a device would have got. It goes by the game's frames, so a driven game has no need of a device.
struct Recording {
    std::vector<float> stereo;  // 48,000 times a second, left and right
    std::vector<float> gains;   // of the limiter, after each frame
};
void Record(Recording* recording);  // until it is told another one, or none

/// What plays in this frame, with the sound that each voice reads. Both lists come back empty. Voices that
/// are missing now fade out within 5 ms, those that run out end by themselves.
void Play(std::vector<Voice>& voices, std::vector<AudioClip::Sound>& sounds);
}

}
