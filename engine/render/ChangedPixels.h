#pragma once
#include <cstdint>
#include "engine/render/fwd.h"

namespace engine {

/// Of two pictures of one size, in whole squares: nobody can draw single pixels. For those who judge how much is drawn.
int64_t ChangedPixels(const Texture& before, const Texture& now);

}
