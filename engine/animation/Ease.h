#pragma once
#include "engine/animation/fwd.h"

namespace engine {

/// How a motion shares out its way over its time. In: starts gently. Out: ends gently.
enum class Ease {
    Linear,
    InQuad,
    InSine,
    OutSine,
    InOutSine,
    InExpo,
    OutExpo,
    InBack,
    OutBack,
    InOutBack,  // swing a little beyond
    InElastic,
    OutElastic,
    InOutElastic,
    OutBounce
};

/// `u` and the answer run from 0 to 1.
float Eased(Ease ease, float u);

}
