#pragma once
#include "engine/core/Ref.h"
#include "engine/render/fwd.h"

namespace engine {

/// A picture without gaps that hides the room while it is saved or loaded. Where it fills the view of a camera,
/// nothing behind it is drawn, and the pages of the room need not be ready yet.
struct Curtain {
    static Ref<Renderer> picture;
};

}
