#pragma once
#include "game/core/Engine.h"

/// Places an interface rectangle by the edges of its parent, which has to be one too.
namespace UIRectExtension {
void MoveBottom(UIRectangle& rectangle, float bottom);         // its pivot, so far above the parent's lower edge
void MoveBottomOutside(UIRectangle& rectangle, float bottom);  // its upper edge
}
