#pragma once
#include "game/core/Engine.h"

namespace RenderUtilities {
/// Which of two objects the player sees in front: a child before its parent, else the greater order
/// from the root down, else the smaller z. Equal ones are not in front of each other.
bool IsAInFront(const SortingGroup& a, const SortingGroup& b);
}
