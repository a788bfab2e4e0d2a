#pragma once
#include "game/core/Engine.h"

namespace RenderUtilities {
/// Which of two objects the player sees in front: a child before its parent, else the greater order
/// from the root down, else the smaller z. Equal ones are not in front of each other.
bool IsAInFront(const SortingGroup& a, const SortingGroup& b);

/// All that is drawn as one with what it is fixed to: a bench, a tub, both halves of a bed.
Transform* WholeAround(const Component& part);
}
