#pragma once

namespace engine {

/// Turns real time into whole frames.
class FramePace {
public:
    /// How many frames to run before the next picture, when so many seconds have passed since the last question.
    int Take(double seconds);
    double UntilNext() const;  // seconds

private:
    double owed = 0;  // frames
};

}
