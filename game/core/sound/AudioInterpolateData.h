#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

/// A piece of background music and the part of the room where it plays, in fractions of the width.
struct AudioInterpolateData {
    Ref<AudioClip> clip;
    float start = 0, end = 1;

    float IsInRange(float value) const;  // 0 inside, else the way to the nearer end, negative before it

    static void Describe(TypeBuilder<AudioInterpolateData>& type);
};
