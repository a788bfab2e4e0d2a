#pragma once
#include <string>
#include <vector>

namespace engine {

/// A sound that plays now, heard or not.
struct PlayingSound {
    std::string clip;
    float volume = 0;  // as set; 0 when muted
    bool loop = false;
    float position = 0;  // seconds
};

std::vector<PlayingSound> PlayingSounds();  // in the order in which they were started

}
