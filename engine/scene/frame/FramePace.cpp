#include "engine/scene/frame/FramePace.h"
#include <cmath>

namespace engine {

int FramePace::Take(double seconds) {
    double passed = seconds * 60;
    // A display with 60 pictures a second delivers them after 15 to 18 ms. Each is exactly one frame, or
    // motion would stutter with now none and now two.
    if (std::abs(passed - 1) < 0.11 && std::abs(owed) < 0.5) {
        owed = 0;
        return 1;
    }
    owed += passed;
    int frames = static_cast<int>(std::fmin(owed, 4));
    owed = frames > 3 ? 0 : owed - frames;
    return frames > 3 ? 3 : frames;
}

double FramePace::UntilNext() const { return (1 - owed) / 60; }

}
