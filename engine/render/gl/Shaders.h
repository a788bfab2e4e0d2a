#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/render/fwd.h"

namespace engine {

/// The few programs that draw everything. All take the same vertices; each one more costs a little more.
enum class Program {
    Plain,   // texel × tint
    Bright,  // texel × a tint above 1, cut at full brightness
    Liquid,  // like `Bright`, and cut off at a liquid's surface
    Mask,    // only where there is more than so much of it
    Light    // multiplies what lies below, which it gets as a second texture
};

/// Makes it the current one for a view of this size, in units. With `lit`, the target that is drawn into, the
/// second texture is the light that falls on it.
void UseProgram(Program program, Vec2 halfView, const RenderTarget* lit);

}
