#pragma once
#include "engine/animation/Ease.h"
#include "engine/core/Clock.h"
#include "game/kit/Maths.h"

namespace Kit {

/// The progress of a timed change, one value for each frame. The last one is exactly 1, also for a time of 0:
///
///     for (float t : Kit::Blend(0.5f, Ease::OutBack)) {
///         SetLocalPosition(Kit::Mix(from, to, t));
///         co_await NextFrame();
///     }
class Blend {
public:
    explicit Blend(float seconds, Ease ease = Ease::Linear) : frames(Clock::Frames(seconds)), ease(ease) {}

    struct Step {
        int frame, frames;
        Ease ease;

        float operator*() const {
            return frame == frames ? 1 : Eased(ease, static_cast<float>(frame) / static_cast<float>(frames));
        }
        void operator++() { ++frame; }
        bool operator==(const Step&) const = default;
    };
    Step begin() const { return {1, frames, ease}; }
    Step end() const { return {frames + 1, frames, ease}; }

private:
    int frames;
    Ease ease;
};

}
