#pragma once
#include <span>
#include "engine/core/math/PixelBox.h"

namespace engine {

/// Without a graphics chip every picture is copied into the window, which costs as much as drawing it. Some systems
/// can copy parts of it; what was drawn then stays there, and the next picture needs only its changes.
namespace WindowParts {
bool CanShow();
/// The window, as its system knows it; this program may hear of a change sooner or later. True where nobody can tell.
bool HasSize(int width, int height);
void Show(std::span<const PixelBox> parts);  // counted from the window's lower left corner
}

}
