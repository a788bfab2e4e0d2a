#pragma once
#include "engine/core/Ref.h"

class ZDDraggableObject;

namespace Guests {
/// Whether an animal stands beside that bowl, which nobody holds. A pet turns to it.
bool AreAt(ZDDraggableObject& bowl);
}
