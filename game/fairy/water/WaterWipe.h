#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "game/core/Engine.h"

/// Lets a waterfall fall in or run out, from the top down, in one second, while a splash rides on its edge:
///
///     for (WaterWipe wipe(WaterWipe::FallIn, water, splash, minMaxY); wipe.Step();) co_await NextFrame();
///
/// The water's picture hangs from a pivot at its top, at most 11 long. It is tilted a little and pushed through the
/// camera's near plane, which cuts it off. A waterfall that starts dry stands at z -32001.
class WaterWipe {
public:
    enum Way { FallIn, RunOut };

    /// `minMaxY` holds two heights in the world: the foot of the fall, and where the splash waits between its runs.
    WaterWipe(Way way, SpriteRenderer* water, ParticleSystem* splash, Vec2 minMaxY);

    bool Step();             // one frame's work; false when it is over, and the splash is back at the top
    float Progress() const;  // from 0 to 1

private:
    Way way;
    Ref<SpriteRenderer> water;
    Ref<ParticleSystem> splash;
    float foot, top;
    int frame = 0;

    void PutWater(float depth);
    void PutSplash(float height);
};
